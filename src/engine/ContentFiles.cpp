#include "engine/ContentFiles.hpp"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <utility>

namespace Engine::ContentFiles
{

namespace
{

Reader& Current()
{
    static Reader reader = FromFolder("content");
    return reader;
}

// Relative, and never out of its folder.
bool StaysInside(const std::string& path)
{
    if (path.empty() || path.find('\\') != std::string::npos || path.find('\0') != std::string::npos)
        return false;
    const std::filesystem::path parts(path);
    if (parts.is_absolute())
        return false;
    for (const auto& part : parts)
        if (part == "..")
            return false;
    return true;
}

} // namespace

std::optional<std::string> Read(const std::string& path) { return StaysInside(path) ? Current()(path) : std::nullopt; }

Reader SetReader(Reader reader) { return std::exchange(Current(), std::move(reader)); }

Reader FromFolder(std::string folder)
{
    return [folder = std::move(folder)](const std::string& path) -> std::optional<std::string>
    {
        const std::filesystem::path file = std::filesystem::path(folder) / path;
        std::ifstream stream(file, std::ios::binary);
        if (!std::filesystem::is_regular_file(file) || !stream)
            return std::nullopt;
        return std::string(std::istreambuf_iterator<char>(stream), {});
    };
}

} // namespace Engine::ContentFiles
