/*
 * Compares each resource of an award with the room left for it, and either collects at once or
 * hands the collecting over to a confirm dialog.
 */
#include "shared/dialogs/storage_question.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/player/data_resource.h"

namespace game {

namespace {

bool ExceedsStorage(const AwardResource& given) {
  const int64_t resource = FromIconId(ChangeServerResEnumToPropId(given.type));
  // With 900 in store, 200 given and a maximum of 1000 this is true; filling the store exactly is
  // not. Other than base resources never raise the question.
  return IsBaseResource(resource) && GetPlayerResource(resource) + given.count > GetPlayerMaxResource(resource);
}

}  // namespace

void CollectWithQuestion(const Award& award, Action collect) {
  if (std::ranges::none_of(award.resources, ExceedsStorage)) return collect();
  OpenWindow(ConfirmDialogParams{.content = tr("loc_mail_over_limited_content"),
                                 .onOK = std::move(collect),
                                 .title = tr("loc_mail_over_limited_title")});
}

}  // namespace game
