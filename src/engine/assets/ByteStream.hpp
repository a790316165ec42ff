#pragma once
#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>

namespace Engine
{

// Bytes with a place at which the next ones are read or written.
class ByteStream
{
public:
    virtual ~ByteStream() = default;
    virtual int64_t Length() const = 0;
    virtual int64_t Position() const = 0;
    virtual bool Seek(int64_t position) = 0;
    virtual size_t Read(char* buffer, size_t count) = 0; // fewer than asked for at the end, or when reading fails
    virtual size_t Write(const char* buffer, size_t count) = 0;

    std::string ReadAll(); // from here to the end
};

class FileStream : public ByteStream
{
public:
    static std::unique_ptr<FileStream> Open(const std::string& path); // for reading; null when that fails

    int64_t Length() const override { return _length; }
    int64_t Position() const override { return std::ftell(_file.get()); }
    bool Seek(int64_t position) override { return std::fseek(_file.get(), long(position), SEEK_SET) == 0; }
    size_t Read(char* buffer, size_t count) override { return std::fread(buffer, 1, count, _file.get()); }
    size_t Write(const char*, size_t) override { return 0; }

private:
    struct Close
    {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };
    std::unique_ptr<std::FILE, Close> _file;
    int64_t _length = 0;
};

} // namespace Engine
