/*
 * A service that joins late is handed the keys set before it: the last value of each, and none
 * with an empty name. A user id or log line from before is not handed over, and setting the same
 * service twice repeats nothing.
 */
#include "core/SmartReporter.hpp"
#include "tests/Main.hpp"

using namespace App;

TEST(SmartReporter, HandsEarlyKeysToTheService)
{
    struct Service : SmartReporter::IService
    {
        std::string Told;
        void SetUserId(const std::string& id) override { Told += "user " + id + ", "; }
        void SetCustomKey(const std::string& key, const std::string& value) override
        {
            Told += key + "=" + value + ", ";
        }
        void AddLog(const std::string& line) override { Told += line; }
        // Turns true once a user id is the first thing told, which adds the c to the status.
        bool IsCollecting() const override { return Told.starts_with("user"); }
    } service;

    EXPECT_EQ(SmartReporter::GetInitStatus(), " gx");
    SmartReporter::SetData("quest", "1");
    SmartReporter::SetData("quest", "2");
    SmartReporter::SetData("", "3");
    SmartReporter::SetUserId("7");
    SmartReporter::AddLog("too early");
    SmartReporter::SetService(&service);
    SmartReporter::SetService(&service);
    EXPECT_EQ(std::exchange(service.Told, {}), "quest=2, ");
    EXPECT_EQ(SmartReporter::GetInitStatus(), " go");

    SmartReporter::SetUserId("7");
    SmartReporter::SetData("quest", "4");
    SmartReporter::AddLog("home");
    EXPECT_EQ(service.Told, "user 7, quest=4, home");
    EXPECT_EQ(SmartReporter::GetInitStatus(), " goc");
    // The service lives on this stack frame, so the reporter has to let go of it here.
    SmartReporter::SetService(nullptr);
}
