#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Engine::ContentFiles
{

// A file of the authored content, "scenes/Title.json"; nothing when it is missing or its path leads elsewhere.
std::optional<std::string> Read(const std::string& path);

// Packages of content that come and go while the game runs. What they hold is found where the content has no such file.
using Reader = std::function<std::optional<std::string>(const std::string& path)>;
using Source = std::shared_ptr<const Reader>;
void Mount(Source source);
void Unmount(const Source& source);

// Start-up says where the content is; until then it is the folder `content`.
Reader SetReader(Reader reader); // returns the one before
Reader FromFolder(std::string folder);

} // namespace Engine::ContentFiles
