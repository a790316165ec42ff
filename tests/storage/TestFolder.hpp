#pragma once
#include "engine/Platform.hpp"
#include "storage/FileUtil.hpp"
#include "tests/OwnFolder.hpp"

#include <gtest/gtest.h>

// Gives each test an empty folder for the app's files.
class TestFolder : public testing::Test
{
protected:
    void SetUp() override { Engine::Folders::Start(_folder); }
    const std::string& Folder() const { return _folder; }

private:
    const OwnFolder _folder;
};
