// The one way in which files are written, and the one check of paths that come from outside.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Shared
{

// Writes beside the target, flushes and renames: whatever happens meanwhile, the file is either the old one or the new
// one, whole. Missing folders are made. False, and the old file stands, when anything fails; errno then says what.
[[nodiscard]] bool WriteFileSafely(const std::string& path, std::string_view bytes, int mode = 0644);

// Deletes, in a folder and below it, what programs have left that were killed while they wrote.
void ClearUnfinishedFiles(const std::string& folder);

std::optional<std::string> ReadWholeFile(const std::string& path); // none when it can't be read

// Whether a path from a server or a data file stays inside the folder that it is joined to: relative, no "..", no
// backslash, no empty or absolute part.
bool IsInnerPath(std::string_view path);

// Puts a damaged file aside as PATH.damaged, so that writing anew destroys nothing.
void PutAside(const std::string& path);

} // namespace Shared
