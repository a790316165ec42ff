#include "base/SafeFile.hpp"
#include "storage/QelPrefs.hpp"
#include "tests/storage/TestFolder.hpp"

using namespace App;

class FileTest : public TestFolder
{
};

TEST_F(FileTest, DeletesWhatMayBeMissingOrProtected)
{
    const std::string folder = Folder() + "/a", file = folder + "/b/c";
    EXPECT_TRUE(FileUtil::CreateDirectory(folder));
    EXPECT_FALSE(FileUtil::CreateDirectory(folder)) << "it is there already";
    EXPECT_TRUE(FileUtil::DeleteFile(file));
    EXPECT_FALSE(FileUtil::DeleteFile(""));
    EXPECT_FALSE(FileUtil::DeleteFile(folder));

    ASSERT_TRUE(WriteFileSafely(file, "x"));
    ASSERT_TRUE(WriteFileSafely(folder + "/d", "x"));
    FileUtil::CleanDirectory(folder);
    EXPECT_TRUE(FileUtil::Exists(file));
    EXPECT_FALSE(FileUtil::Exists(folder + "/d"));

    std::filesystem::permissions(folder + "/b", std::filesystem::perms::owner_read);
    EXPECT_TRUE(FileUtil::DeleteDirectory(folder));
    EXPECT_FALSE(std::filesystem::exists(folder));
    EXPECT_TRUE(FileUtil::DeleteDirectory(folder));
    EXPECT_FALSE(FileUtil::DeleteDirectory(""));
}

TEST_F(FileTest, PreferencesAreWrittenWhenTheyChanged)
{
    const std::string path = Folder() + "/Sm000", file = path + ".save";
    QelPrefs prefs(path);
    EXPECT_TRUE(prefs.Save());
    EXPECT_FALSE(FileUtil::Exists(file));

    prefs.SetInt("Language", 2);
    prefs.SetString("Language", "en");
    prefs.SetLongList("Ids", {3, 1});
    EXPECT_TRUE(prefs.Save());
    EXPECT_TRUE(FileUtil::DeleteFile(file));
    prefs.SetInt("Language", 2);
    prefs.GetLongList("Ids").push_back(4);
    EXPECT_TRUE(prefs.Save());
    EXPECT_FALSE(FileUtil::Exists(file)) << "nothing changed";

    prefs.Delete<int32_t>("no such key");
    EXPECT_TRUE(prefs.Save());
    const QelPrefs again(path);
    EXPECT_EQ(again.GetInt("Language"), 2);
    EXPECT_EQ(again.GetString("Language"), "en");
    EXPECT_EQ(again.GetLongList("Ids"), (List<int64_t>{3, 1}));
    EXPECT_EQ(again.GetFloat("Language", 0.5f), 0.5f);
    EXPECT_FALSE(again.Has<bool>("Language"));
}

TEST_F(FileTest, PreferencesLoseNothingWhenAFileFails)
{
    const std::string path = Folder() + "/Ap000", file = path + ".save";
    ASSERT_TRUE(WriteFileSafely(file, "damaged"));
    QelPrefs prefs(path);
    prefs.SetBool("a", true);
    EXPECT_TRUE(prefs.Save());
    EXPECT_EQ(ReadWholeFile(file + ".damaged"), "damaged");

    EXPECT_TRUE(FileUtil::DeleteFile(file));
    EXPECT_TRUE(FileUtil::CreateDirectory(file)); // nothing can be written there
    prefs.SetBool("a", false);
    EXPECT_FALSE(prefs.Save());
    EXPECT_TRUE(FileUtil::DeleteDirectory(file));
    EXPECT_TRUE(prefs.Save()) << "the change is still waiting";
    EXPECT_TRUE(QelPrefs(path).Has<bool>("a"));
}
