/*
 * Checks which value a project option takes from the arguments and from an override.
 */
#include "core/define/ProjectCommandLineOption.hpp"
#include "tests/Main.hpp"

using App::EnvDefine::ProjectCommandLineOption;
using Type = ProjectCommandLineOption::OptionType;

TEST(ProjectCommandLineOption, TakesTheLastValueUnlessItIsOverridden)
{
    // The last of the three values wins, and the unrelated pair between them does no harm.
    const auto option = ProjectCommandLineOption::Create(
        {"hovra", "/ProjAppExport", "a", "--frames", "3", "/projappexport", "b", "/ProjAppExport", "c"});
    EXPECT_TRUE(option.IsMatchParam(Type::ProjAppExport, "c"));
    EXPECT_EQ(ProjectCommandLineOption::Create({"/ProjAppExport"}).GetParam(Type::ProjAppExport), "");
    // The override is static: it reaches an option made earlier, and must be cleared for later
    // tests.
    ProjectCommandLineOption::SetOverride(Type::ProjAppExport, "d");
    EXPECT_EQ(option.GetParam(Type::ProjAppExport), "d");
    ProjectCommandLineOption::ClearOverride();
    EXPECT_EQ(option.GetParam(Type::ProjAppExport), "c");
    EXPECT_FALSE(Engine::CommandLine().empty());
}
