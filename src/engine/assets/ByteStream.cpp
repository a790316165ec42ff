#include "engine/assets/ByteStream.hpp"

#include <algorithm>

namespace Engine
{

std::string ByteStream::ReadAll()
{
    std::string bytes(size_t(std::max<int64_t>(Length() - Position(), 0)), '\0');
    bytes.resize(Read(bytes.data(), bytes.size()));
    return bytes;
}

std::unique_ptr<FileStream> FileStream::Open(const std::string& path)
{
    auto stream = std::make_unique<FileStream>();
    stream->_file.reset(std::fopen(path.c_str(), "rb"));
    if (!stream->_file || std::fseek(stream->_file.get(), 0, SEEK_END) != 0)
        return nullptr;
    stream->_length = std::ftell(stream->_file.get());
    return stream->_length >= 0 && stream->Seek(0) ? std::move(stream) : nullptr; // a folder has no length
}

} // namespace Engine
