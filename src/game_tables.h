/// What is loaded before the player's data: descriptors, the game library, texts, tables and their indexes.
#pragma once

namespace game {

/// The host asks for it before the first request, and again after an update of the content or a change of language.
/// The texts, the battle configuration and the sounds are read afresh; a table that is loaded otherwise stays.
void OnGameReloadTable();

/// Loads and indexes tables in the host's store, for whoever reads them there. `Table<Row>()` does not depend on it: it
/// indexes a column when that is first asked for.
void BuildTableIndexes();

}  // namespace game
