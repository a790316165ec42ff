#include "engine/ContentFiles.hpp"

#include "base/SafeFile.hpp"

#include <utility>
#include <vector>

namespace Engine::ContentFiles
{

namespace
{

Reader& Current()
{
    static Reader reader = FromFolder("content");
    return reader;
}

std::vector<Source>& Mounted()
{
    static std::vector<Source> sources;
    return sources;
}

} // namespace

std::optional<std::string> Read(const std::string& path)
{
    if (!Shared::IsInnerPath(path))
        return std::nullopt;
    auto bytes = Current()(path);
    for (size_t i = 0; !bytes && i < Mounted().size(); ++i)
        bytes = (*Mounted()[i])(path);
    return bytes;
}

void Mount(Source source) { Mounted().push_back(std::move(source)); }

void Unmount(const Source& source) { std::erase(Mounted(), source); }

Reader SetReader(Reader reader) { return std::exchange(Current(), std::move(reader)); }

Reader FromFolder(std::string folder)
{
    return [folder = std::move(folder)](const std::string& path) { return Shared::ReadWholeFile(folder + "/" + path); };
}

} // namespace Engine::ContentFiles
