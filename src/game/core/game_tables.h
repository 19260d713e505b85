/// What is loaded before the player's data: descriptors, the game library, texts, tables and their indexes.
#pragma once

namespace game {

/// The host asks for it before the first request, and again after an update of the content or a change of language.
/// The texts, the battle configuration and the sounds are read afresh; a table that is loaded otherwise stays.
void OnGameReloadTable();

/// Makes the indexes of the host's store, which its city and battles read, too. `Table<Row>()` needs none of them: it
/// indexes a column when that is first asked for.
void BuildTableIndexes();

}  // namespace game
