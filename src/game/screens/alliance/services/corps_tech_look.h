/// What the tree of the alliance's technologies and the windows of their details draw alike.
#pragma once
#include "records/alliance/data_corps_tech.h"
#include "ui/view.h"

namespace game {

/// Writes the number as the row's own effect is written: as an amount or as a percentage.
std::string FormatCorpsTechEffect(double number, const ct_corps_tech& row);

/// "number_progress" and "praise_anim" below the view, and the level or the time of a research in the label.
void DrawCorpsTechProgress(Screen& screen, const View& view, std::string_view label, const CorpsTech& tech);

}  // namespace game
