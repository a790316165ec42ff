#pragma once
#include <string>
#include <string_view>

namespace Shared
{

// How the build's own store signs the receipt of a purchase, which the game server checks.
std::string SignReceipt(std::string_view receipt);

} // namespace Shared
