#pragma once
#include "core/App.hpp"

#include <string>
#include <string_view>
#include <vector>

// Takes markup out of a message that stories may not carry: all tags but those for colour, bold, material and size.
// Line ends become single characters, blanks at the end go.
namespace App::DramaStringCleaner
{

std::string CleanMessage(std::string_view message, std::vector<std::string>& illegals); // what was taken out, in order
std::string CleanMessage(std::string_view message);

} // namespace App::DramaStringCleaner
