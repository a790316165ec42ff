/*
 * Checks which reminders are waiting once the player leaves the game. The fixture adds the two
 * notice components to the hub's scene, sets the stamina state through a user data update and
 * flattens the scheduled reminders into one string. The single test then moves from nobody being
 * logged in, through the master table as loaded, to rows of its own, cancelling, the player's
 * option and a service that ends. Login, tables and flags carry over from step to step, so the
 * order of the steps matters.
 */
#include "core/time/TimeUtil.hpp"
#include "platform/notice/AppNotification.hpp"
#include "platform/notice/CommonNotification.hpp"
#include "platform/notice/NotificationManager.hpp"
#include "platform/phone/NotificationPlugin.hpp"
#include "records/master/common.hpp"
#include "records/master/home.hpp"
#include "records/master/player.hpp"
#include "records/master/settings.hpp"
#include "records/user/item.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"
#include "tests/hub/HubTest.hpp"
#include "tests/rules/Rows.hpp"

using namespace App;

namespace
{

class ReminderTest : public HubTest
{
protected:
    void SetUp() override
    {
        HubTest::SetUp();
        auto* object = new SceneObject("Notices");
        object->Add<NotificationManager>();
        object->Add<AppNotification>();
        // Gives the components just added one frame before the test body calls their static
        // functions.
        FrameLoop::RunFrame();
    }
    static std::string Leave() // and say what will be shown
    {
        // Scheduling has to replace what an earlier call left: the test calls this repeatedly and
        // expects each reminder in the text just once.
        CommonNotification::Schedule();
        std::string texts;
        for (const auto& reminder : PushPlugin::GetReminders())
            texts += std::to_string(reminder->PushId) + " " + std::string(reminder->Message) + "|";
        return texts;
    }
    void SetBreath(int secondsUntilFull, int64_t overflow)
    {
        const auto update = MakeRef<UserData>();
        // A span counts ticks, so 3600 seconds are multiplied by TicksPerSecond to put the refill
        // one hour after the server's time.
        update->Staminas.push_back(MakeRef<StaminaData>(StaminaData{.MstStaminaId = int64_t(MstStaminaTypeEnum::Main),
            .StaminaRefillTime = TimeUtil::ServerTime() + Span{secondsUntilFull * TicksPerSecond},
            .OverflowStamina = overflow}));
        _hub->CheckUpdateUserData(update);
        GameSetting::SetFlag(MstOptionFlags::NotificationStamina, true); // which the profile leaves off
    }
};

} // namespace

TEST_F(ReminderTest, WhoeverLeavesIsRemindedOnce)
{
    EXPECT_EQ(Leave(), "") << "nobody has logged in";
    Begin();
    AppNotification::Initialize();
    AppPrefs::SetLatestHeroName("Tarry");
    const auto rows = MasterdataAccessor::Instance().Get<MstNotificationLocalParamRecord>();
    for (const auto& row : rows)
    {
        using namespace CommonNotification;
        const auto comesFirst = [&row](const auto& other) // for everybody, always
        {
            // A row is hidden when another invitation of the same group, A or B, needs no world
            // layer and has an equal or lower Priority. Two such rows that both have Priority 1
            // would hide each other, so ties fail too.
            return other.Id != row.Id && IsInviteGame(other.Local) && other.CondWorldLayerId == 0
                && IsInviteGameA(other.Local) == IsInviteGameA(row.Local) && other.Priority <= row.Priority;
        };
        EXPECT_EQ(row.AwakeHour > 0, IsInviteGame(row.Local)) << row.Id;
        EXPECT_FALSE(IsInviteGame(row.Local) && rows.Find(comesFirst)) << row.Id << " is never read";
    }

    using enum MstNotificationLocalEnum;
    // Row 3 wins group A: its Priority 2 comes before the 5 of row 1, and row 2, though it has 1,
    // is passed over with an AwakeHour of 0. In row 4 each run of ※, whether two or three long,
    // becomes the whole hero name.
    Put<MstNotificationLocalParamRecord>(MasterdataAccessor::Instance(),
        {{.Id = 1, .Local = InviteGameA00, .Priority = 5, .Message = "later", .AwakeHour = 72},
            {.Id = 2, .Local = InviteGameA01, .Priority = 1, .Message = "never", .AwakeHour = 0},
            {.Id = 3, .Local = InviteGameA02, .Priority = 2, .Message = "first", .AwakeHour = 24},
            {.Id = 4, .Local = InviteGameB00, .Message = "※※, ※※※!", .AwakeHour = 24},
            {.Id = 5, .Local = StaminaFullMain, .Message = "full"}});
    const std::string invitations = "1002 first|1100 Tarry, Tarry!|";
    const struct
    {
        const char* Name;
        int Seconds;
        int64_t Overflow;
        const char* Breath;
    } cases[] = {{"soon", 4, 0, ""}, {"in an hour", 3600, 0, "2000 full|"}, {"more than full", 3600, 1, ""}};
    for (const auto& [name, seconds, overflow, breath] : cases)
    {
        SetBreath(seconds, overflow);
        EXPECT_EQ(Leave(), invitations + breath) << name;
    }
    AppNotification::CancelAll();
    EXPECT_TRUE(PushPlugin::GetReminders().empty());

    // Schedules again after the cancelling, so that there is something for the switched-off option
    // to remove. The last case left an overflow of 1, so this is just the two invitations.
    Leave();
    GameSetting::SetFlag(MstOptionFlags::NotificationOperator, false);
    EXPECT_EQ(Leave(), "") << "unwanted ones go";

    GameSetting::SetFlag(MstOptionFlags::NotificationOperator, true);
    SetBreath(3600, 0);
    std::vector<MstCommonSettingParamRecord> end;
    using Setting = MstCommonSettingTypeEnum;
    // The four dates lie 12 hours ahead. The invitations wait 24 hours and drop out, while the
    // stamina reminder is due after one hour and stays.
    for (const auto type :
        {Setting::ServiceEnd, Setting::RefundableStart, Setting::RefundDisplayPeriodSt, Setting::RefundableEnd})
        end.push_back(
            {.Id = int64_t(type), .SettingType = type, .DateParam1 = TimeUtil::ServerTime() + Span{12 * TicksPerHour}});
    Put<MstCommonSettingParamRecord>(MasterdataAccessor::Instance(), end);
    EXPECT_EQ(Leave(), "2000 full|") << "nobody is invited to a service that has ended by then";
}
