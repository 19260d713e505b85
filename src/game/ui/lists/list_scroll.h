/// What few screens need of a list: how far it has scrolled, and edges of its own.
#pragma once
#include "ui/view.h"

namespace host {
class GUIScrollSlider;
}

namespace game {

/// The lists below the node are about to show something else. Their next Show begins at the first row, or where a
/// ScrollTo says until then. An opening and another one of Tabs do this by themselves.
void BeginListsAnew(const View& view);
/// For a drawing that the player has not asked for: the lists below the node stay where he has scrolled them, also
/// those that their screens send to some row with every drawing.
void KeepListsInPlace(const View& view, const Action& draw);
/// The tutorial is over: those below the node that it has held by HoldAt scroll again. Each window does this by itself.
void FreeHeldLists(const View& view);
/// The host's side of the list that stands at the node, for a screen that follows its scrolling.
host::GUIScrollSlider& ListAt(const View& area);
/// How far the list at this node has scrolled from its start.
double GetScrollOffset(const View& area);
/// Runs whenever the list at that node has placed a row, so several times for one move. It must not redraw the list.
void OnScrolled(Screen& screen, std::string_view path, Action run);
/// The same with the row, and where its middle is: from 0 at the list's start to 1 at its end.
void OnRowPlaced(Screen& screen, std::string_view path, std::function<void(const View& row, double position)> run);
/// For a list that does not fill its node. The corner is its lower left one, as seen from that of the node.
void PlaceList(const View& area, Offset corner, Size size);

}  // namespace game
