#pragma once
#include "base/Text.hpp"

#include <string_view>

namespace Server
{

using namespace Shared;

// What the server says by itself; all other texts stand in the design data.
struct Words
{
    std::string_view English, Japanese;

    Text In(std::string_view language) const { return std::string(language == "ja" ? Japanese : English); }
    bool Is(const Text& text) const { return text == English || text == Japanese; }
};

} // namespace Server
