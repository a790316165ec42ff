#pragma once
#include "engine/Platform.hpp"
#include "storage/FileUtil.hpp"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// Gives each test an empty folder for the app's files.
class TestFolder : public testing::Test
{
protected:
    static std::string Folder() { return testing::TempDir() + "hovra-storage-" + std::to_string(getpid()); }

    void SetUp() override
    {
        std::filesystem::remove_all(Folder());
        Engine::Folders::Start(Folder());
    }
    void TearDown() override { std::filesystem::remove_all(Folder()); }
};
