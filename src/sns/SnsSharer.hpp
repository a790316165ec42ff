#pragma once
#include "platform/phone/SharePlugin.hpp"

#include <string>
#include <vector>

// The bridge to the app of the phone over which players show others what they have seen.
namespace App::SnsSharer
{

inline std::string TwitterAndroidClassName = "com.twitter.composer.ComposerActivity"; // its page that takes a post

bool CheckInstall(); // of that app
bool CheckInstallDirect(const std::string& packageName); // true for an empty name
bool IsThere(const std::string& path); // a file

// Whether the app has taken it over. Only the first four pictures are, and each has to exist.
bool ShareImages(const std::string& message, const std::vector<std::string>& paths);
bool ShareMovie(const std::string& message, const std::string& path);

} // namespace App::SnsSharer
