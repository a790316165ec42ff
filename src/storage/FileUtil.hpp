// The app's own folders, and the small things done to files. Nothing here throws. Files are read and written with
// base/SafeFile.hpp.
#pragma once
#include <string>

namespace App::FileUtil
{

std::string GetConfigPath(); // settings and preferences
std::string GetDocumentsPath(); // saves and caches

bool Exists(const std::string& path); // as a file
bool IsNewer(const std::string& path, const std::string& than); // false when one of them is missing
bool CreateDirectory(const std::string& path); // true only when it made one

// True when nothing is left there, also when nothing was. Write protection doesn't stop them.
bool DeleteFile(const std::string& path);
bool DeleteDirectory(const std::string& path);
void CleanDirectory(const std::string& path); // deletes the files that stand directly in it

} // namespace App::FileUtil
