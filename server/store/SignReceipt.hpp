#pragma once
#include <string>
#include <string_view>

namespace Server
{

// How the store signs the receipt of a purchase, which the game server checks. No client has the key.
std::string SignReceipt(std::string_view receipt);

} // namespace Server
