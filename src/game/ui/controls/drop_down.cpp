/*
 * Unfolds a list of named choices as a tip and keeps the number of the selected one. A tap on
 * "dropdown" builds the tip anew from the layout, and a tap in it goes through Choose to the
 * caller's handler or to Select, which redraws the screen.
 */
#include "ui/controls/drop_down.h"
#include "core/text/localization.h"
#include "ui/tip.h"
#include "ui/window.h"

namespace game {

DropDown::DropDown(Screen& screen, DropDownLayout layout, std::function<void(int64_t)> onChoose)
    : screen_(screen), layout_(std::move(layout)), onChoose_(std::move(onChoose)) {
  Row(screen).OnButton("dropdown", [this] { Unfold(); });
}

void DropDown::Select(int64_t choice) {
  selected_ = choice;
  screen_.Redraw();
}

std::string DropDown::Name() const { return NameOf(selected_); }

std::string DropDown::NameOf(int64_t choice) const {
  // Choice 1 is the key at index 0. A choice of 0 or beyond the last key throws here.
  const std::string& key = layout_.keys.at(static_cast<size_t>(choice - 1));
  if (key.starts_with("{T=")) return key;
  const int64_t* number = FindOrNull(layout_.numbers, choice);
  return number ? tr(key, *number) : tr(key);
}

void DropDown::Unfold() {
  const Tip list(layout_.list);
  for (size_t index = 0; index < layout_.keys.size(); ++index) {
    const auto label = layout_.labels.empty() ? fmt::format("label{}/sort_label", index + 1) : layout_.labels.at(index);
    list.Text(label, NameOf(static_cast<int64_t>(index) + 1));
  }
  const auto choose = screen_.WhileOpen([this](int64_t choice) { Choose(choice); });
  list.OnButton("sort", {std::ssize(layout_.keys), layout_.labels.empty() ? "label" : ""},
                [choose](const Button& sort) {
                  // The choice is handled first, and the event that closes the list follows.
                  choose(sort.id);
                  PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
                });
  list.ShowAt(screen_.OnScreen("align"), {.levels = 1});
}

void DropDown::Choose(int64_t choice) { onChoose_ ? onChoose_(choice) : Select(choice); }

}  // namespace game
