/// What the player can order at a point of the battlefield.
#pragma once
#include "protocol/module_42_alliancewar.h"

namespace game {

/// The values are the numbers of their texts.
enum class PointOrder { Occupy = 1, Garrison, March, Defenders, Return, CancelGarrison };

/// The entries of the point's menu: none, one or two.
std::vector<PointOrder> GetPointOrders(int64_t pointId);
std::string_view GetPointOrderSkin(PointOrder order);
/// Carries out the order, or tells the player why he cannot. `detail` is what the server has last told of the point.
void GivePointOrder(PointOrder order, int64_t pointId, const std::optional<Protocol4213Reply>& detail);

}  // namespace game
