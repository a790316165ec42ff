// Where the app's files lie, and the small things done to them. Nothing here throws. Files are read and written with
// base/SafeFile.hpp.
#pragma once
#include <string>

namespace App::FileUtil
{

// The folders, without a slash at the end. Start-up sets them before anything is read.
inline std::string StreamingAssetsPath; // what came with the app, read only
inline std::string PersistentDataPath; // stays until the app is removed
inline std::string TemporaryCachePath; // the system may empty it
inline std::string UserDocumentsPath; // saves and caches lie here instead of in the private folder, if it is set

// Sets the folders to what this system gives its programs.
void Initialize(std::string streamingAssets);

std::string GetSecurePath(); // the app's private folder
std::string GetConfigPath(); // settings and preferences
std::string GetDocumentsPath(); // saves and caches

bool Exists(const std::string& path); // as a file
bool CreateDirectory(const std::string& path); // true only when it made one

// True when nothing is left there, also when nothing was. Write protection doesn't stop them.
bool DeleteFile(const std::string& path);
bool DeleteDirectory(const std::string& path);
void CleanDirectory(const std::string& path); // deletes the files that stand directly in it

} // namespace App::FileUtil
