#pragma once
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <stdexcept>
#include <string>

// The path of an empty folder that nobody else has, and that goes with its owner. Declare it before whatever writes
// there.
class OwnFolder : public std::string
{
public:
    OwnFolder() : std::string(testing::TempDir() + "hovra-XXXXXX")
    {
        if (!mkdtemp(data()))
            throw std::runtime_error("no folder for a test");
    }
    OwnFolder(const OwnFolder&) = delete;
    ~OwnFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(*this, ignored);
    }
    operator std::filesystem::path() const { return c_str(); }
};
