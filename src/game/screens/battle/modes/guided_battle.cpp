/*
 * Lets scripted events steer a running battle. OnDoEvent turns the events it knows into calls on
 * the world, camera orders or stored flags, and ignores the rest. Points named by triggers are
 * shifted by the logic world offset before the world gets them. A camera move spans two events:
 * the order notes which trigger waits for it, and the event of the camera's end releases that
 * trigger.
 */
#include "screens/battle/modes/guided_battle.h"
#include <utility>
#include "core/scenes.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/globle_func.h"

namespace game {

void GuidedBattle::MoveCamera(host::Point target, double zoom, double speed) {
  constexpr double usualSpeed = 100, shortestTime = 0.1;
  constexpr int64_t modifiesPosition = 1, modifiesPositionAndZoom = 3, delivery = 3;

  const Size screen = GetScreenSize();
  const host::Vector center = WorldToLogicPosition({screen.width / 2, screen.height / 2});
  const double distance = host::CameraBase::GetDistance(center, {.x = target.x, .z = target.y});
  // The time follows from the way to go, measured from the ground under the middle of the screen.
  // At the usual speed a distance of 250 takes 2.5, while a distance of 5 would take 0.05 and is
  // raised to 0.1.
  const host::event_scene_camera move{
      .m_fTransitionTime = std::max(distance / (speed > 0 ? speed : usualSpeed), shortestTime),
      .m_nModifyFlag = zoom > 0 ? modifiesPositionAndZoom : modifiesPosition,
      .m_fCameraZoom = std::max(zoom, 0.0),
      .m_posBase = target};
  host::EventManager::PushEvent_Immiditly(MakeEvent(move), delivery);
}

void GuidedBattle::OnDoEvent(const host::Event& event) {
  using enum host::EVENT_TYPE;
  switch (static_cast<host::EVENT_TYPE>(event.GetEvent())) {
    case e_event_trigger_aciton_set_battle_can_place_army:
      allowPlaceArmy = event.As<host::event_trigger_aciton_set_battle_can_place_army>().m_canPlaceArmy;
      break;
    case e_event_trigger_event_enter_battle: Pause(false); break;
    case e_event_trigger_action_delay_battle_end: isDelayResult = true; break;
    case e_event_use_support_weapon: {
      const auto& [weaponId, target] = event.As<host::event_use_support_weapon>();
      GetWorld().triggerWeaponSlot(GetWeaponSlot(weaponId), ToMapPoint(target.x, target.z));
      break;
    }
    case e_event_trigger_action_add_attack_unit_at_point: {
      const auto& [armyIndex, place] = event.As<host::event_trigger_action_add_attack_unit_at_point>();
      // Triggers count armies from 1 and the world counts slots from 0, so army 1 is slot 0.
      GetWorld().triggerSquadSlot(armyIndex - 1, ToMapPoint(place.x, place.y));
      break;
    }
    case e_event_trigger_action_move_battle_field: {
      const auto& move = event.As<host::event_trigger_action_move_battle_field>();
      MoveCamera({move.m_posX, move.m_posY}, move.m_Scale, move.m_speed);
      // Kept until the camera stops. There is room for one trigger, so a newer move takes the
      // place of one that still waits.
      cameraMoveEndTriggerID_ = move.m_callTriggerIndex;
      break;
    }
    case e_event_scene_camera_end: OnCameraStopped(); break;
    case e_event_trigger_action_do_battle_end:
      host::DataPlayer::SetDefenceBack(true);
      ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
      break;
    default: break;
  }
}

// Host vectors span the ground with x and z, while a Point calls its second coordinate y, so z
// ends up there.
host::Point GuidedBattle::ToMapPoint(double x, double z) const {
  const host::Vector offset = GetLogicWorldOffset();
  return {x + offset.x, z + offset.z};
}

void GuidedBattle::OnCameraStopped() {
  // Forgotten before it is released, as it may order the next move at once.
  const int64_t trigger = std::exchange(cameraMoveEndTriggerID_, -1);
  // 0 is a valid trigger. Below 0 nobody waits, as when the camera stops after a move that no
  // trigger ordered.
  if (trigger >= 0) PushEvent(host::event_trigger_finish_hold_state{.m_triggerIndex = trigger});
}

}  // namespace game
