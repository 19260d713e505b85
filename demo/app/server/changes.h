/// Answers that differ a little from what the files say.
#pragma once
#include "demo/app/server/messages.h"

namespace demo {

/// An entry of a list goes into the one with the same first field, which is its id. All else is as in a MergeFrom.
void MergeById(Message& into, const Message& added);
/// The same with fields that are written in JSON, where 0, "" and [] count, too: they empty what is there.
void Change(Message& message, const Json& fields, const Variables& variables, const std::string& path);

}  // namespace demo
