/*
 * Turns the record of a unit into what is seen of it on the map. FindUnitLook first picks a form
 * from the tables, by the kind of unit, its owner and the view level. SLGUnitFigure::Update then
 * compares this look and the owner with those it last drew: a difference dresses the model and
 * makes the board anew, while otherwise only the parts that change on their own are refreshed.
 * Placing on the tile comes last, for all pieces together.
 */
#include "screens/worldmap/view/window_620_unit_figure.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player_profile.h"
#include "screens/worldmap/slg_unit_clocks.h"
#include "screens/worldmap/view/window_620_city_skin.h"
#include "shared/players/player_icons.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_skin_name_board.h"
#include "tables/ct_slg_hv_setting.h"
#include "tables/ct_slg_map_building.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"

namespace game {
namespace {

using enum SLGUnitKind;
using Level = ct_slg_hv_setting;

constexpr double bossScale = 2;

/// One of the columns, which are numbered from 1. What has another number is drawn in full.
std::string_view ColumnOf(int64_t number, std::initializer_list<std::string_view> columns) {
  // With four columns, 1 gives the first and 4 the last, while 0 and 5 fall back to the full form.
  return number >= 1 && number <= std::ssize(columns) ? columns.begin()[number - 1] : SLGViewParam::full;
}

SLGUnitLook LookOfCity(SLGUnitKind kind, int64_t ownerId, const Level& level) {
  const bool isShadow = kind == ShadowCity;
  // The values stand for the player himself, his alliance and everybody else, in this order.
  // Shadow cities have columns of their own for the first two and share the last.
  const auto viewParam = ByTargetState<std::string_view>(
      GetTargetState(GetSLGPlayerById(ownerId)), isShadow ? level.castle_self_shadow : level.castle_self,
      isShadow ? level.castle_corps_shadow : level.castle_corps, level.castle_other);
  return {.kind = kind, .viewParam = viewParam, .model = "slg_map_city.ani", .ownerId = ownerId};
}

std::optional<SLGUnitLook> LookOfMonster(int64_t cfgId, const Level& level) {
  const ct_slg_monster* row = GetMonsterById(cfgId);
  if (!row) return std::nullopt;
  // This layout is only the frame. The model in the row is used by AddBodies, once for each
  // soldier.
  return SLGUnitLook{Monster, level.monster, "slg_map_npc.ani", cfgId, row->level};
}

std::optional<SLGUnitLook> LookOfResource(const SLGUnitResource& field, const Level& level) {
  const ct_slg_resource* row = GetSLGResourceCfgById(field.cfgId);
  if (!row) return std::nullopt;
  const auto viewParam = ColumnOf(row->resource, {level.res_gold, level.res_wood, level.res_oil, level.res_steel});
  // Whoever gathers takes the owner's place in the look, so a change of gatherer dresses the field
  // anew, and the bubble gets its colour from him.
  const int64_t gathererId = field.occupier->pid;
  return SLGUnitLook{Resource, viewParam, row->model, field.cfgId, row->level, gathererId};
}

std::optional<SLGUnitLook> LookOfRallyTarget(SLGUnitKind kind, int64_t cfgId, int64_t ownerId, const Level& level) {
  const ct_slg_monster_assemble* row = GetAssembleMonsterById(cfgId);
  if (!row) return std::nullopt;
  const auto viewParam =
      ColumnOf(row->type, {level.boss_type_1, level.boss_type_2, level.boss_type_3, level.boss_type_4});
  return SLGUnitLook{kind, viewParam, row->model, cfgId, row->level, ownerId};
}

// No column of the view level is asked, so a front is drawn in full at each of them. Its holder is
// not part of the look either, which is why Update refreshes its board separately.
std::optional<SLGUnitLook> LookOfFront(int64_t cfgId) {
  const ct_slg_map_building* row = GetSLGBuildingCfgById(cfgId);
  if (!row) return std::nullopt;
  return SLGUnitLook{Front, SLGViewParam::full, row->res_slg, cfgId};
}

std::optional<SLGUnitLook> LookOf(const SLGUnitRecord& unit, const Level& level) {
  using namespace SLGObjectType;
  if (unit.type == city) return LookOfCity(City, unit.city->pid, level);
  if (unit.type == monster) return LookOfMonster(unit.monster->cfgId, level);
  if (unit.type == resource) return LookOfResource(*unit.resource, level);
  if (unit.type == shadowCity) return LookOfCity(ShadowCity, unit.shadowCity->pid, level);
  if (unit.type == assembleMonster) return LookOfRallyTarget(RallyMonster, unit.assembleMonster->cfgId, 0, level);
  if (unit.type == front) return LookOfFront(unit.front->cfgId);
  // Only placement bosses are left after this. A type that is not known here gives no look, and
  // the unit is not drawn.
  if (unit.type != placementBoss) return std::nullopt;
  return LookOfRallyTarget(Boss, unit.placementBoss->cfgId, unit.placementBoss->pid, level);
}

uint32_t NameColorOf(SLGTargetState state) {
  return ByTargetState<uint32_t>(state, 0x70ED24FF, 0x89CFEFFF, 0xFF8080FF);
}

void SetZOrder(const View& node, int64_t zOrder) { node.Node().setZOrder(zOrder); }

}  // namespace

std::optional<SLGUnitLook> FindUnitLook(const SLGUnitRecord& unit, const ct_slg_hv_setting& level) {
  const std::optional<SLGUnitLook> look = LookOf(unit, level);
  return look && look->viewParam != SLGViewParam::hidden ? look : std::nullopt;
}

SLGUnitFigure::SLGUnitFigure(const SLGMapTiles& tiles, Screen& clock) : tiles_(tiles), clock_(clock) {}

void SLGUnitFigure::Update(const SLGUnitRecord& unit, const SLGUnitLook& look) {
  const PlayerSummary* owner = look.ownerId != 0 ? GetSLGPlayerById(look.ownerId) : nullptr;
  const bool hasOtherOwner = !ShowsOwner(owner);
  // A copy, not a pointer: if the shared record changed in place, ShowsOwner would compare it with
  // itself and miss the difference.
  if (hasOtherOwner) owner_ = owner ? std::make_unique<const PlayerSummary>(*owner) : nullptr;

  // Without a model this is the first Update, and the other methods may rely on model_ only after
  // it.
  if (!model_ || look != look_ || hasOtherOwner) {
    look_ = look;
    Dress(unit);
    AddOneObjectText(unit);
  } else if (look.IsCity()) {
    PlayLanding();
  } else if (look.kind == Front) {
    UpdateFrontBoard(unit);
  } else if (look.kind == Boss) {
    AddOneObjectText(unit);  // its time is the unit's own
  }
  UpdateUnitResourceState(unit);
  // This must follow the steps above, which may have made a board or a bubble and cleared
  // standsOn_. An empty standsOn_ differs from every tile, so new pieces are placed even if the
  // unit has not moved.
  if (standsOn_ != *unit.point) StandOn(*unit.point);
}

void SLGUnitFigure::StandOn(const MapTile& tile) {
  standsOn_ = tile;
  const bool isBetweenTiles = look_.kind == RallyMonster || look_.kind == Front;
  const Offset place = isBetweenTiles ? tiles_.grid.BelowTile(tile) : tiles_.grid.TileToMapPos(tile);
  model_->Place("", place);
  // For y = 300 the model gets 10300 and its board 12300, or 22300 for a front. The bubble keeps
  // the same order on every tile.
  SetZOrder(*model_, SLGZOrder::unit + tile.y);
  if (bubble_) bubble_->Place("", place);
  if (!board_) return;
  board_->Place("", place);
  SetZOrder(*board_, (look_.kind == Front ? SLGZOrder::frontBoard : SLGZOrder::nameBoard) + tile.y);
}

void SLGUnitFigure::ScaleBack(double cameraScale) const {
  // At a camera scale of 0.5 an icon is drawn at 2, and so looks the same as at 1. A full model is
  // left alone and shrinks with the map.
  if (!look_.IsFull()) model_->Scale("", 1 / cameraScale);
}

// The model

void SLGUnitFigure::Dress(const SLGUnitRecord& unit) {
  const std::string_view layout = look_.IsFull() ? look_.model : look_.viewParam;
  // The soldiers hang below a node of the present layout, so they go before another layout is
  // loaded in its place.
  bodies_.clear();
  if (model_)
    model_->Load("", layout);
  else
    model_.emplace(tiles_.map, layout, Placement{.zOrder = SLGZOrder::unit + unit.point->y});
  look_.IsFull() ? DressModel(unit) : DressIcon();
}

void SLGUnitFigure::DressModel(const SLGUnitRecord& unit) {
  // The scale is set even when it is 1, because the same model may have been an icon before, and
  // ScaleBack has left its own scale on it.
  model_->Scale("", look_.kind == Boss ? bossScale : 1);
  switch (look_.kind) {
    case City:
    case ShadowCity: return UpdateCitySkin(*model_, unit);
    case Monster: return AddBodies();
    case Resource: return model_->Play("", "idle");
    case RallyMonster:
    case Boss: model_->Play("", "idle"); return model_->Skin("", "F20");
    case Front: return model_->Skin("", "ui_build_yuandi");
  }
}

// The formation is a list of places: "-40,10|40,10" gives two soldiers, at -40, 10 and at 40, 10.
// A piece without a comma is skipped, and a monster without a row gets no soldiers.
void SLGUnitFigure::AddBodies() {
  const ct_slg_monster& monster = RowOrBlank<ct_slg_monster>(look_.cfgId);
  const View troop = model_->At("npc_body");
  troop.Node().removeAllChildren();
  const std::vector<std::string> formation = split(monster.formation, "|");
  // With room for all of them, the vector does not move the soldiers that are already placed while
  // it grows.
  bodies_.reserve(formation.size());
  for (const std::string_view pair : formation) {
    const size_t comma = pair.find(',');
    if (comma == pair.npos) continue;
    const Offset place{ToReal(pair.substr(0, comma)), ToReal(pair.substr(comma + 1))};
    const Placed& body = bodies_.emplace_back(troop, monster.model, Placement{.position = place});
    body.Play("", "idle");
    body.Skin("", "F10");
  }
}

void SLGUnitFigure::DressIcon() const {
  if (look_.kind == City && GetTargetState(Owner()) == SLGTargetState::Self) {
    UpdatePlayerHeadIcon(model_->At("player_head"), Owner()->headIcon->cfgId);
  }
  if (!model_->Has("lv_label")) return;
  // A city shows the level of its owner, since the look of a city carries none. Until the player
  // is known the label stays empty.
  model_->Text("lv_label", !look_.IsCity() ? tr("loc_hero_level", look_.level)
                           : Owner()       ? tr("loc_hero_level", Owner()->level)
                                           : "");
}

// Runs for a city that is updated without looking different. While isSelfMoveCity is set, the
// player's own city comes down and his shadow city plays its animation; any other shadow city is
// held still.
void SLGUnitFigure::PlayLanding() const {
  const bool hasLanded = gSLGData.isSelfMoveCity && GetTargetState(Owner()) == SLGTargetState::Self;
  if (look_.kind == ShadowCity) return hasLanded ? model_->Play("", "placeholder") : model_->Hold("", "placeholder");
  if (hasLanded) model_->Play("", "ui_build_down");
}

// The name board

void SLGUnitFigure::AddOneObjectText(const SLGUnitRecord& unit) {
  board_.reset();
  // The new board is not on its tile yet, so the next StandOn must not be skipped.
  standsOn_.reset();
  // Only a front can have a holder, so below a holder also means that this is a front. One without
  // a known holder gets no board.
  const AllianceSummary* holder = look_.kind == Front ? GetSLGUnionById(unit.alliId) : nullptr;
  if (!look_.IsFull() || (look_.kind == Front && !holder)) return;

  board_.emplace(tiles_.map, holder ? SLGLabelLayout::buildSign : SLGLabelLayout::objText,
                 Placement{.zOrder = SLGZOrder::nameBoard + unit.point->y});
  // A board made during a battle must stay hidden like the one before it, so the last wish of
  // HideName is applied again.
  board_->Show("", !isNameHidden_);
  if (holder) return WriteFrontBoard(unit, *holder);
  if (look_.IsCity()) return WriteCityBoard();
  if (look_.kind == Boss) return WriteBossBoard(*unit.placementBoss);
  // Resources, monsters and rally monsters come this far.
  board_->Skin("", look_.kind == Resource ? "resource" : "npc");
  board_->Text("lv_label", look_.level);
}

void SLGUnitFigure::HideName(bool isHidden) {
  isNameHidden_ = isHidden;
  if (board_) board_->Show("", !isHidden);
}

void SLGUnitFigure::WriteCityBoard() const {
  const std::string name = GetSLGNameWithServer(Owner());
  board_->Skin("", "city");
  board_->Color("name_label", NameColorOf(GetTargetState(Owner())));
  board_->Text("name_label", look_.kind == ShadowCity ? tr("loc_slg_base_shadow", name) : name);
  board_->Text("lv_label", Owner() ? TextOf(Owner()->baseLevel) : "");
  // The name and level above are written even for an unknown player, but the skin of the board can
  // only be read from his record.
  if (!Owner()) return;
  const int64_t skinId = GetWornSkin(*Owner()->curSkins, CosmeticKind::NameBoardSkin).cfgId;
  const ct_skin_name_board* skin = Table<ct_skin_name_board>().row(skinId);
  if (skin && !skin->res.empty()) board_->Load("name_frame_anim", skin->res);
}

void SLGUnitFigure::WriteBossBoard(const SLGUnitPlacementBoss& boss) const {
  const int64_t type = RowOrBlank<ct_slg_monster_assemble>(look_.cfgId).type;
  std::string name;
  // An alliance's boss has only two colours, that of the player himself for his own alliance and
  // that of others for the rest.
  SLGTargetState state = SLGTargetState::Self;
  if (type == SLGBossType::World || type == SLGBossType::Upgrade) {
    name = GetSLGPlayerName(boss.pid);
    state = GetTargetState(Owner());
    board_->Skin("", type == SLGBossType::World ? "boss_name" : "boss_lv");
    if (type == SLGBossType::Upgrade) board_->Text("lv_label", look_.level);
  } else if (type == SLGBossType::Alliance) {
    if (const AllianceSummary* alliance = GetSLGUnionById(boss.alliId)) name = TextOf(alliance->name);
    if (!IsOwnSLGAlliance(boss.alliId)) state = SLGTargetState::Other;
    board_->Skin("", "boss_name");
  }
  board_->Color("name_label", NameColorOf(state));
  // Name and time are captured by value, because the clock calls this long after the method has
  // returned.
  const auto write = [name, lifetime = *boss.lifetime](const View& label) {
    return WriteBossTimeLeft(label, name, lifetime);
  };
  // The first call fills the label at once, and its result tells whether any time is left to
  // count.
  if (const View label = board_->At("name_label"); write(label)) clock_.EverySecond(label, write);
}

/// A front changes with every blow, and the animation of its board goes on meanwhile.
void SLGUnitFigure::UpdateFrontBoard(const SLGUnitRecord& unit) {
  const AllianceSummary* holder = GetSLGUnionById(unit.alliId);
  // Only a board with a known holder is rewritten in place. The first holder has no board yet, and
  // when the holder is gone, AddOneObjectText takes the board away.
  board_&& holder ? WriteFrontBoard(unit, *holder) : AddOneObjectText(unit);
}

void SLGUnitFigure::WriteFrontBoard(const SLGUnitRecord& unit, const AllianceSummary& holder) const {
  board_->Skin("", IsOwnSLGAlliance(unit.alliId) ? "own" : "enemy");
  board_->KeepPlaying("", unit.front->occupied ? "belong" : "occupy");
  board_->Text("corps_name", GetNameAddServerID(holder.zoneId, holder.name));
  const SLGOccupation occupation(*unit.front, RowOrBlank<ct_slg_map_building>(look_.cfgId));
  const auto write = [occupation](const View& label) {
    if (!occupation.IsOver()) label.Text("", occupation.Text());
    return !occupation.IsOver();
  };
  write(board_->At("state_label"));
  clock_.EverySecond(board_->At("state_label"), write);  // also when it is over: it ends that of the last holder
  UpdateAllianceIconAndName(board_->At("badge_anim"), &holder);
}

// The bubble

void SLGUnitFigure::UpdateUnitResourceState(const SLGUnitRecord& unit) {
  if (!look_.IsFull() || !unit.resource->occupier) return bubble_.reset();
  if (!bubble_) {
    bubble_.emplace(tiles_.map, "slg_map_resource_state_bubble.ani", Placement{.zOrder = SLGZOrder::bubble});
    // The unit itself may not have moved, so without this the new bubble would never be put on its
    // tile.
    standsOn_.reset();
  }
  bubble_->Skin("", ByTargetState<std::string_view>(GetTargetState(Owner()), "green", "blue", "red"));
}

}  // namespace game
