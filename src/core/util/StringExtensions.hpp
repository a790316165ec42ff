#pragma once
#include "core/App.hpp"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Texts that are paths, names of types, or numbers for players.
namespace App::StringExtensions
{

std::string GetPathWithoutExtension(std::string_view path); // "a.b/c.png" → "a.b/c"
std::string GetPathSlash(std::string_view path); // every separator a "/"

std::string ReplaceAll(std::string text, std::string_view word, std::string_view replacement); // no empty word

std::vector<std::string> SplitLines(std::string_view text); // at least one; "\r\n" ends a line, too

bool IsBlank(std::string_view text); // nothing in it can be seen

std::string ToLower(std::string_view text); // only A to Z

std::string WithComma(int64_t number); // 1234567 → "1,234,567"

std::string SnakeToUpperCamel(std::string_view name); // "mst_quest_record" → "MstQuestRecord"
std::string SnakeToLowerCamel(std::string_view name);
std::string UpperCamelToSnake(std::string_view name); // every capital begins a word: "ABC" → "a_b_c"

// Whether a player may type this UTF-16 unit: no combining marks, and nothing beyond the first plane.
bool CanInputUI(char16_t character);

} // namespace App::StringExtensions
