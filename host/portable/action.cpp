/*
 * Each factory here answers a plain list of steps. A gradual step reads its starting value only
 * when its begin runs, so it carries on from where earlier steps left the node, and hands back a
 * function that interpolates from there by progress.
 */
#include <cmath>
#include "host/anim_node.h"
#include "host/globle_func.h"

namespace host {
namespace {

using engine::Action;
using engine::Node;

Action OneStep(Action::Step step) {
  Action action;
  action.steps.push_back(std::move(step));
  return action;
}

Action Gradual(double seconds, std::function<Action::Change(Node&)> begin) {
  return OneStep({.seconds = seconds, .begin = std::move(begin)});
}

}  // namespace

Action Action::delay(double seconds) { return OneStep({.seconds = seconds}); }
Action Action::call(std::function<void()> run) { return OneStep({.then = std::move(run)}); }

Action Action::moveTo(double seconds, Point position) {
  return Gradual(seconds, [position](Node& node) {
    return [&node, from = node.getPosition(), position](double progress) {
      node.setPosition(std::lerp(from.x, position.x, progress), std::lerp(from.y, position.y, progress));
    };
  });
}

Action Action::scaleTo(double seconds, double scale) {
  return Gradual(seconds, [scale](Node& node) {
    return [&node, from = node.getScale(), scale](double progress) { node.setScale(std::lerp(from, scale, progress)); };
  });
}

Action Action::widthTo(double seconds, double width) {
  return Gradual(seconds, [width](Node& node) {
    // The height is read anew at every change, so one that is set while the width moves is kept.
    return [&node, from = node.getContentSize().width, width](double progress) {
      node.setContentSize(std::lerp(from, width, progress), node.getContentSize().height);
    };
  });
}

Action Action::sequence(std::vector<Action> actions) {
  Action all;
  // Nested sequences end up as one flat list; no actions give an action without steps.
  for (Action& action : actions) std::ranges::move(action.steps, std::back_inserter(all.steps));
  return all;
}

Action LWLabelNumChange::create(double seconds, int64_t from, int64_t to, bool separators) {
  return Gradual(seconds, [=](Node& node) -> Action::Change {
    auto* label = dynamic_cast<engine::Label*>(&node);
    // This gives an empty function, which must be tested for before it is called.
    if (!label) return nullptr;
    return [=](double progress) {
      // Halves round away from zero: from 0 to 10, a progress of 0.25 gives 2.5 and shows 3.
      const double between = std::lerp(static_cast<double>(from), static_cast<double>(to), progress);
      const int64_t number = progress < 1 ? std::llround(between) : to;  // exact at the end
      label->setString(separators ? GlobleFunc::FormatThousand(number) : std::to_string(number));
    };
  });
}

}  // namespace host
