#pragma once
#include <functional>
#include <optional>
#include <string>

namespace Engine::ContentFiles
{

// A file of the authored content, "scenes/Title.json"; nothing when it is missing or its path leads elsewhere.
std::optional<std::string> Read(const std::string& path);

// Start-up says where the content is; until then it is the folder `content`.
using Reader = std::function<std::optional<std::string>(const std::string& path)>;
Reader SetReader(Reader reader); // returns the one before
Reader FromFolder(std::string folder);

} // namespace Engine::ContentFiles
