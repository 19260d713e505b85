#include "tests/support/screens.h"
#include "demo/app/view/looks.h"
#include "host/small/world/scenes.h"

namespace game {
namespace {

struct StandIns {
  std::set<WindowId> asked, real;
  std::map<WindowId, std::shared_ptr<const std::any>> params;
};
StandIns& standIns = host::small::NewState<StandIns>();

class StandIn final : public host::ScriptLayer {
 public:
  StandIn() { addChild(root = host::NEAnimNode::createNodeFromFile("")); }
  void callbackOnOpenWindow(const host::Event& event) override {
    // The map shares ownership, so the parameters outlive the event. A later opening of the same
    // window overwrites them.
    standIns.params[static_cast<WindowId>(GetWindowID())] = event.tableAddress;
  }
};

// Depth first, the node itself before its children. A hidden node ends the search below it, so
// nothing under it is found. Without `fits` the first of the kind will do.
template <class Kind> Kind* FindVisible(host::engine::Node& node, const std::function<bool(const Kind&)>& fits = {}) {
  if (!demo::IsInSight(node)) return nullptr;
  if (auto* found = dynamic_cast<Kind*>(&node); found && (!fits || fits(*found))) return found;
  for (const auto& child : node.getChildren()) {
    if (Kind* found = FindVisible<Kind>(*child, fits)) return found;
  }
  return nullptr;
}

host::GUIScrollSlider& ListAt(host::NEAnimNode& node) {
  auto* list = FindVisible<host::GUIScrollSlider>(node);
  REQUIRE_MESSAGE(list, "no list is shown there");
  return *list;
}

View RootOf(WindowId window) {
  REQUIRE_MESSAGE(IsWindowShow(window), "window ", static_cast<int>(window), " is not open");
  return View(*host::WindowManager::GetCurrentWindowManager().GetWindowByID(static_cast<int64_t>(window))->root);
}

}  // namespace

Seen::Seen(WindowId window) : Seen(RootOf(window)) {}
// Shares ownership, so the node stays alive as long as a Seen holds it, even when its window has
// let it go.
Seen::Seen(const View& view) : node_(std::static_pointer_cast<host::NEAnimNode>(view.Node().shared_from_this())) {}

host::NEAnimNode& Seen::Node(std::string_view path) const {
  // A page or a tip with a layout of its own hangs below its node without a name.
  const std::string_view first = path.substr(0, path.find('/'));
  // For "icon/num" the first step is "icon". A direct child of that name wins; otherwise the first
  // nameless layout that has one is taken. If there is none, the lookup at the end starts from the
  // node itself.
  if (!path.empty() && !node_->getChildByName(first)) {
    for (const auto& child : node_->getChildren()) {
      auto* layout = dynamic_cast<host::NEAnimNode*>(child.get());
      if (layout && layout->getName().empty() && layout->getChildByName(first)) return View(*layout).Node(path);
    }
  }
  return View(*node_).Node(path);
}

Seen Seen::At(std::string_view path) const { return Seen(View(Node(path))); }
std::string Seen::Text(std::string_view path) const { return Node(path).getString(); }
std::string Seen::Skin(std::string_view path) const { return Node(path).getCurrentSkinName(); }
std::string Seen::Animation(std::string_view path) const { return Node(path).getAnimation().name; }
std::string Seen::Picture(std::string_view path) const { return Node(path).getTextureName(); }

bool Seen::Shows(std::string_view path) const {
  // Ends at the parent of node_, so node_ itself is still checked but nothing above it.
  for (const host::engine::Node* node = &Node(path); node != node_->getParent(); node = node->getParent()) {
    if (!demo::IsInSight(*node)) return false;
  }
  return true;
}

bool Seen::Says(std::string_view text) const {
  using host::engine::Label;
  return FindVisible<Label>(*node_, [&](const Label& label) { return label.getString().find(text) != text.npos; });
}

int64_t Seen::RowCount(std::string_view path) const { return ListAt(Node(path)).getRowCount(); }

Seen Seen::Row(int64_t row, std::string_view path) const {
  host::GUIScrollSlider& list = ListAt(Node(path));
  // Searched anew at each call, because the jump changes which rows are on screen. A number that
  // the list doesn't have is still missing after the jump, and fails the test.
  const auto find = [&] { return std::ranges::find(list.getRowsOnScreen(), row, &host::GUIScrollSlider::Row::number); };
  if (find() == list.getRowsOnScreen().end()) list.jumpToRow(row);
  const bool hasRow = find() != list.getRowsOnScreen().end();
  REQUIRE_MESSAGE(hasRow, "the list has no row ", row);
  return Seen(View(*find()->item));
}

void Seen::Press(std::string_view type, const demo::Which& which) const {
  const auto places = demo::FindButtons(*node_, type, which);
  // Exactly one button must match. If several share the type, the caller has to narrow them down
  // with `which`.
  REQUIRE_MESSAGE(places.size() == 1, "buttons of the type ", std::string(type));
  host::small::PressButton(*places.front().node, type, places.front().id.value_or(0));
}

bool Seen::HasButton(std::string_view type) const { return !demo::FindButtons(*node_, type).empty(); }

void Seen::Type(std::string_view text) const {
  auto* box = FindVisible<host::engine::EditBox>(*node_);
  REQUIRE_MESSAGE(box, "no edit box is shown there");
  host::small::TypeText(*box, text);
}

Seen Open(WindowId window) {
  OpenWindow(window);
  return Seen(window);
}

void StandInFor(WindowId window) { standIns.asked.insert(window); }
void UseRealWindows(std::initializer_list<WindowId> windows) { standIns.real.insert(windows); }

void InstallStandIns() {
  auto& factory = host::WindowFactory::callbackOnCreateWindow;
  // The earlier factory is copied into the lambda. A reference to `factory` would make it call
  // itself without end.
  factory = [real = factory](int64_t number) -> std::shared_ptr<host::ScriptLayer> {
    return standIns.asked.contains(static_cast<WindowId>(number)) ? std::make_shared<StandIn>() : real(number);
  };
  host::small::sceneWindows.make = [](int64_t number) -> std::shared_ptr<host::ScriptLayer> {
    const bool isNamed = standIns.real.contains(static_cast<WindowId>(number));
    // Reads the factory when the window is made, so one that a test has swapped in since is used.
    return isNamed ? host::WindowFactory::callbackOnCreateWindow(number) : std::make_shared<StandIn>();
  };
}

const std::any* FindStandInParams(WindowId window) { return standIns.params[window].get(); }

}  // namespace game
