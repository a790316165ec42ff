#include "base/Format.hpp"
#include "base/SafeFile.hpp"
#include "tests/Main.hpp"
#include "tests/OwnFolder.hpp"

#include <cerrno>
#include <csignal>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

using namespace Shared;

TEST(SafeFile, SurvivesBeingKilledWhileWriting)
{
    const OwnFolder folder;
    const std::string path = folder + "/deep/state";
    ASSERT_TRUE(WriteFileSafely(path, std::string(100'000, 'a')));
    for (int i = 0; i < 15; ++i)
    {
        const pid_t child = fork();
        if (child == 0)
            for (char c = 'a';; c = c == 'z' ? 'a' : char(c + 1))
                if (!WriteFileSafely(path, std::string(100'000, c)))
                    _exit(1);
        usleep(useconds_t(1000 + i * 700));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        const auto bytes = ReadWholeFile(path);
        ASSERT_TRUE(bytes);
        ASSERT_EQ(*bytes, std::string(100'000, bytes->at(0)));
    }
    EXPECT_FALSE(WriteFileSafely("/sys/none/file", "x"));
    EXPECT_NE(errno, ENOENT) << "why there is no folder, not that there is none";

    namespace files = std::filesystem;
    EXPECT_TRUE(WriteFileSafely(folder + "/private/saves/run", "x", 0600));
    for (const char* made : {"/private", "/private/saves"})
        EXPECT_EQ(files::status(folder + made).permissions(), files::perms::owner_all) << made;

    const auto count = [&folder] { return std::distance(files::directory_iterator(folder), {}); };
    const pid_t killed = fork();
    if (killed == 0)
        _exit(0);
    waitpid(killed, nullptr, 0);
    for (const pid_t writer : {killed, getpid()}) // the other one still writes it
        EXPECT_TRUE(WriteFileSafely(folder + "/left.new" + std::to_string(writer) + "-1", "half"));
    ClearUnfinishedFiles(folder);
    EXPECT_EQ(count(), 3);
}

TEST(SafeFile, KeepsPathsInside)
{
    for (const char* path : {"a", "a/b.txt", "a..b/..c"})
        EXPECT_TRUE(IsInnerPath(path)) << path;
    for (const char* path : {"", "/a", "../a", "a/../b", "a\\b", "a//b", "a/", "./a", ".."})
        EXPECT_FALSE(IsInnerPath(path)) << path;
}

TEST(Format, FillsInNumbersAndTexts)
{
    struct Case
    {
        const char* Format;
        FormatArgument Argument;
        const char* Text;
    };
    for (const auto& [format, argument, text] : {Case{"{0}", 7, "7"}, {"{{{0}}}", "a", "{a}"},
             {"{0:#,0}", 1234567, "1,234,567"}, {"{0:#,##0}", -1000, "-1,000"}, {"{0:N0}", 999, "999"},
             {"{0:N2}", 1234.5, "1,234.50"}, {"{0:D3}", 7, "007"}, {"{0:D2}", -7, "-07"}, {"{0:F2}", 0.125, "0.13"},
             {"{0:F2}", 2.0f, "2.00"}, {"{0:F1}", 9.96, "10.0"}, {"{0:F0}", -0.4, "0"}, {"{0:F2}", 3, "3.00"},
             {"{0}", 0.1f, "0.1"}, {"{0}", 7.5000005f, "7.5"}, {"{0:D3}", "x", "x"}, {"{1}", 7, ""}, {"{0", 7, ""},
             {"0}", 7, ""}, {"{x}", 7, ""}, {"{0:D3}", 1.5, ""}, {"{0:%s}", 7, ""}, {"%s%n", 7, "%s%n"}})
        EXPECT_EQ(Format(format, {argument}), text) << format;
}

TEST(Format, CountsPlayersTextsInUnits)
{
    EXPECT_EQ(CountUtf16("潮a"), 2u);
    EXPECT_EQ(CountUtf16("𠮷"), 2u);
    EXPECT_EQ(ToUtf8(ToUtf16("a潮𠮷é")), "a潮𠮷é");
    EXPECT_EQ(ToUtf16("\xe6"), u"\xfffd");
}
