#pragma once
#include "core/App.hpp"

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

// Texts for players, which come from design data and name the hero and their own markup.
namespace App::StringDefine
{

// The hero's name stands for every run of two or more "※". Without a name the message stays as it is.
std::string ReplaceHeroName(std::string message, std::string_view heroName);
bool IsExistHeroNamePattern(std::string_view message);

std::string DeleteRuby(std::string message); // the tags, not what stands between them
std::string DeleteSize(std::string message);
std::string DeleteVoffset(std::string message);

std::string FormatFloat(float value); // at most two decimals: "1.5", "2"
std::string WithNote(std::string text, std::string_view note); // "Later. (7)", but "後で(7)"
std::string JoinNames(std::initializer_list<std::string_view> names); // those that aren't empty

uint32_t GetCheckSum(std::string_view text); // of its bytes

} // namespace App::StringDefine
