#include "engine/ContentFiles.hpp"

#include "base/SafeFile.hpp"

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

} // namespace

std::optional<std::string> Read(const std::string& path) { return Shared::IsInnerPath(path) ? Current()(path) : std::nullopt; }

Reader SetReader(Reader reader) { return std::exchange(Current(), std::move(reader)); }

Reader FromFolder(std::string folder)
{
    return [folder = std::move(folder)](const std::string& path) { return Shared::ReadWholeFile(folder + "/" + path); };
}

} // namespace Engine::ContentFiles
