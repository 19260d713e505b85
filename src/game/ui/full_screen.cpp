#include "ui/full_screen.h"
#include "core/among.h"
#include "core/events.h"
#include "core/windows.h"

namespace game {
namespace {

constexpr WindowId fullScreenWindows[] = {WindowId::PayMall,        WindowId::WelfareMain, WindowId::ActivityMain,
                                          WindowId::ShopList,       WindowId::EquipMake,   WindowId::EquipDevelop,
                                          WindowId::HeroesRecruit,  WindowId::HeroList,    WindowId::HeroDetail,
                                          WindowId::HeroCollection, WindowId::PvpSeason,   WindowId::Arena,
                                          WindowId::ExpeditionMain, WindowId::CorpsBattle, WindowId::HeroArena,
                                          WindowId::MazeMain,       WindowId::OreMain};

}  // namespace

bool IsFullScreenWindowShown() { return std::ranges::any_of(fullScreenWindows, IsWindowShow); }

void HideHudBehind(WindowId opened) {
  if (!IsAmong(opened, fullScreenWindows)) return;
  PushEvent(EVENT_TYPE::e_event_type_hide_hud_ui);
  PushEvent(host::EVENT_TYPE::e_event_type_hide_city_map);
}

void ShowHudAfter(WindowId closed) {
  if (std::ranges::any_of(fullScreenWindows, [&](WindowId id) { return id != closed && IsWindowShow(id); })) return;
  PushEvent(EVENT_TYPE::e_event_type_show_hud_ui);
  PushEvent(host::EVENT_TYPE::e_event_type_show_city_map);
}

}  // namespace game
