#pragma once
#include <string>
#include <string_view>

namespace Server
{

std::string EscapeHtml(std::string_view text); // as a page shows it, line by line

} // namespace Server
