/// What an update of the server brings: heroes, items, heads and events that the client's tables lack.
#pragma once
#include "demo/app/server/messages.h"

namespace demo {

/// To each list in the message, however deep it lies, entries that are like another one but for one row, which no table
/// has. Which numbers name rows is what the schema's comments say: "row of ct_hero".
void AddNewcomers(Message& message);
/// Leaves no row that a table has, but for those that a list names as bare numbers.
void ForgetKnownRows(Message& message);

}  // namespace demo
