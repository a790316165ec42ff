/*
 * Runs the tests and fails a test that leaves error lines in the log, unless it called
 * ExpectErrors or took the lines with TakeErrors. The log listener gathers them under the lock,
 * and the watch empties the store before each test and looks into it afterwards.
 */
#include "tests/Main.hpp"

#include <mutex>
#include <utility>

namespace
{

std::mutex Lock;
std::string Errors;
bool AreExpected = false;

class ErrorWatch : public testing::EmptyTestEventListener
{
    void OnTestStart(const testing::TestInfo&) override
    {
        const std::lock_guard guard(Lock);
        Errors.clear();
        AreExpected = false;
    }
    void OnTestEnd(const testing::TestInfo&) override
    {
        if (!AreExpected && !Errors.empty())
            ADD_FAILURE() << "unexpected errors in the log:\n" << Errors;
    }
};

} // namespace

void ExpectErrors() { AreExpected = true; }

std::string TakeErrors()
{
    const std::lock_guard guard(Lock);
    return std::exchange(Errors, {});
}

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    Shared::Log::SetListener(
        [](Shared::Log::Level level, std::string_view area, std::string_view text)
        {
            if (level != Shared::Log::Level::Error)
                return;
            const std::lock_guard guard(Lock);
            Errors.append(area).append(": ").append(text).append("\n");
        });
    // The list owns the watch. Appended last, it hears of a test's end before the printer does, so
    // its failure is still in the printed result.
    testing::UnitTest::GetInstance()->listeners().Append(new ErrorWatch);
    return RUN_ALL_TESTS();
}
