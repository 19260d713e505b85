/// Founding an alliance and running it: settings, applications and titles.
/// The screens ask first whether the player's title allows a step (GetAuthorityByType) and the diamonds suffice.
#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// What founding an alliance, a new badge or a takeover costs, by CORPS_CONST_KEY.
Amount GetCorpsDiamondPrice(int64_t key);

/// Whether an alliance already has the name.
void RequestCheckCorpsName(std::string_view name, std::function<void(bool isTaken)> onReply);
/// Founds an alliance, for diamonds. A toast says so, and the alliance's window opens by itself.
void RequestCreateCorps(const Protocol3704& corps, Action onDone = {});
/// e_event_type_corps_modify_info_success follows this and the next.
void RequestModifyCorpsInfo(const Protocol3714& settings, Action onDone = {});
/// Costs diamonds, also for the badge that the alliance already has.
void RequestModifyCorpsFlag(int64_t flagBack, int64_t flagFront, Action onDone = {});
void RequestDismissCorps();

/// Fetches `applyList` and takes its dot away.
void RequestApplyList(Action onDone = {});
/// Pushes e_event_type_corps_agree_or_refuse_success. A new member is listed with the next fetch of the members.
void AgreeOrRefuseJoin(int64_t applicantId, bool isAgreed);

// Members. e_event_type_corps_update_member_list follows, or e_event_type_corps_replace_leader_success.

void KickOut(int64_t memberId);
/// Raises or lowers the member by one title.
void UpOrDownTitle(int64_t memberId, bool isUp);
void TransferLeader(int64_t memberId);
/// Takes the place of a leader who has long been absent, for diamonds. A toast says so.
void ReplaceLeader();

// Changes

void DelCorpsJoinApply(int64_t applicantId);

}  // namespace game
