#pragma once
#include <string>

namespace Shared
{

// One program at a time may keep its files in a folder. The lock goes with the program, however that ends.
class FolderLock
{
public:
    explicit FolderLock(const std::string& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    bool Take(); // false while another one has it

private:
    int _file;
};

} // namespace Shared
