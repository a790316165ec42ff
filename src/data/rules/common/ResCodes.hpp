// Refusals of the game server that the client knows by their codes; WalldefenseResCode has those of the wall.
#pragma once
#include <cstdint>

namespace Shared
{

constexpr int32_t ResCodeNobody = 1003; // has that friend's number
constexpr int32_t ResCodeNoFriend = 1007; // any more: the other one has ended it
constexpr int32_t ResCodeOver = 2000; // what the player wanted into has ended
constexpr int32_t ResCodePresentBoxFull = 3002; // told once: from then on the client wants to draw all the same
constexpr int32_t ResCodeAlreadyRescued = 6100; // somebody has come: the way down can't be given up any more

// With these a purchase is settled, and the client says nothing.
constexpr int32_t ResCodeReceiptUsed = 5100, ResCodeReceiptOfAnother = 5101, ResCodeBuyerUnknown = 5102;

} // namespace Shared
