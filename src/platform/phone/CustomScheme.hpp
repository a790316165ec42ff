#pragma once
#include "core/App.hpp"

#include <string>
#include <vector>

// The links that have opened the game.
namespace App::CustomScheme
{

inline constexpr const char* AndroidClassName = "com.drell.qel.qelcommon.CustomScheme";
inline constexpr const char* PrefsKey = "QelCustomScheme";
inline constexpr char SchemeDelimiter = ';';

bool Analyze(); // looks for new ones
bool IsReady();

std::vector<std::string> GetUrlSchemes();
void SetUrlSchemes(const std::vector<std::string>& urlStrings);
void RemoveUrlScheme(const std::string& urlScheme);
std::string FindUrlScheme(const std::string& customScheme); // the first link of that scheme; empty without one

} // namespace App::CustomScheme
