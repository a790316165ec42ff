/*
 * Checks what the storm tells the player about its course: the reward points of the report, the
 * order of the news, the captain's words, the text to share and the like button of the win screen.
 * Results are mostly flattened into one string, so a failure shows the whole order at once. The
 * report and the captain get master rows of their own in place of the design data, while the
 * shared text reads the loaded tables.
 */
#include "base/Codec.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/mission.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data.hpp"
#include "records/user/wall_defense.hpp"
#include "sns/SnsContents.hpp"
#include "tests/DesignData.hpp"
#include "tests/hub/HubCanvasTest.hpp"
#include "tests/rules/Rows.hpp"
#include "wall/show/WallDefenseCutinCharaText.hpp"
#include "wall/show/WallDefenseCutinWin.hpp"
#include "wall/show/WallDefenseEliminationReportSetting.hpp"
#include "wall/WallDefenseSequence.hpp"

using namespace App;
using enum MstMissionActionTypeEnum;

namespace
{

constexpr int64_t Storm = 1, Steps = 10, Last = 11; // an event and its missions

class WallShowTest : public HubCanvasTest
{
protected:
    void SetUp() override
    {
        HubCanvasTest::SetUp();
        LoadDesignData(Master());
    }
    static MasterdataAccessor& Master() { return MasterdataAccessor::Instance(); }
};

// What stands between two levels of a storm with these bosses, of which every `perStep` levels bring something.
struct Report
{
    std::vector<int64_t> Bosses;
    int64_t StepCount, LastLevel, Before, Current;
    std::string Expected; // "level:item …", the last points reached before and now, and the goal
};

// Writes the report's rows into the master tables, asks for the setting and flattens it into one
// line. Put has to replace a whole table, since the reports run one after another and the last,
// without bosses, expects no points.
std::string Tell(const Report& report)
{
    auto& master = MasterdataAccessor::Instance();
    std::vector<MstWdEnemyRecord> bosses;
    for (const int64_t level : report.Bosses)
        bosses.push_back({.Id = Storm, .EnemyType = MstWdEnemyTypeEnum::WeakSpecialBoss, .AppearLv = level});
    Put<MstWdEnemyRecord>(master, bosses);
    std::vector<MstWdMissionSetRecord> steps;
    std::vector<MstMissionRewardSetRecord> sets;
    std::vector<MstRewardRecord> rewards;
    const auto addStep = [&](int64_t missionId, int64_t subId, int64_t item)
    {
        // One number serves as reward set, reward and item, so the item in the expected text leads
        // back to its step: 102 is step 2, and 999 belongs to the mission of the last boss.
        steps.push_back({.Id = Storm, .MissionId = missionId, .SubId = subId, .RewardSet = item});
        sets.push_back({.Id = item, .SubId = 1, .RewardId = item});
        rewards.push_back({.Id = item, .ItemId = item, .ItemType = MstItemTypeEnum::BasicItem});
    };
    for (int64_t i = 1; i <= report.StepCount; ++i)
        addStep(Steps, i, 100 + i);
    if (report.LastLevel)
        addStep(Last, 1, 999);
    Put<MstWdMissionSetRecord>(master, steps);
    Put<MstMissionRewardSetRecord>(master, sets);
    Put<MstRewardRecord>(master, rewards);
    // The target of 5 ties a level to a step: level 10 is step 2 and brings item 102.
    Put<MstWdMissionRecord>(master,
        {{.Id = Steps, .ActionType = WdEnemyWeakBossLvDestroy, .ActionTarget = 5},
            {.Id = Last, .ActionType = WdEnemyWeakSpecialBossLvDestroy, .ActionTarget = report.LastLevel}});

    const auto setting = WallDefenseEliminationReportSetting::Of(Storm, report.Before, report.Current);
    std::string all;
    for (const auto& point : setting.PointParams)
        all += std::to_string(point.Level) + ":" + std::to_string(point.ItemId) + " ";
    return all + std::to_string(setting.BeforeIndex) + " " + std::to_string(setting.CurrentIndex) + " of "
        + std::to_string(setting.MaxLevel);
}

} // namespace

TEST_F(WallShowTest, TheReportTellsWhichPointsWereReached)
{
    // The indexes count points in order of level, with -1 for none reached. Levels 7 and 9 both
    // lie past 5 and short of 10, hence 0 and 0. In the fourth report level 20 would need step 4
    // of 3, so the list and its goal end at 10. In the fifth, two steps allow two points, both on
    // level 5.
    const Report reports[] = {
        {{5, 10, 15}, 3, 0, 0, 5, "5:101 10:102 15:103 -1 0 of 15"},
        {{15, 5, 10}, 3, 0, 7, 9, "5:101 10:102 15:103 0 0 of 15"},
        {{5, 10, 15}, 3, 15, 14, 99, "5:101 10:102 15:999 1 2 of 15"}, // the last boss has a mission of its own
        {{5, 10, 20, 25}, 3, 0, 0, 0, "5:101 10:102 -1 -1 of 10"}, // nothing for the third one: it ends there
        {{5, 5, 5, 5}, 2, 0, 0, 5, "5:101 5:101 -1 1 of 5"}, // no more points than steps
        {{}, 3, 0, 0, 5, "-1 -1 of 0"},
    };
    for (const Report& report : reports)
        EXPECT_EQ(Tell(report), report.Expected);
}

TEST_F(WallShowTest, TheGreatestVictoriesAreToldFirst)
{
    using enum WalldefenseHelpNotificationType;
    struct Case
    {
        WalldefenseHelpNotificationType Type;
        MstWdEnemyTypeEnum Foe{};
    };
    WallDefenseSystem::Notifications news;
    for (const auto& [type, foe] :
        {Case{Request, MstWdEnemyTypeEnum::Apostle}, {Success, MstWdEnemyTypeEnum::Majin}, {WaveBadEnd}, {WaveEnd},
            {Success, MstWdEnemyTypeEnum::Apostle}, {Request, MstWdEnemyTypeEnum::Weak}, {Invalid}})
    {
        news.push_back(MakeRef<WalldefenseHelpNotification>());
        // The index is the place in the list before sorting, one digit each, so the joined text
        // reads as an order.
        news.back()->NotiIndex = int64_t(news.size()) - 1;
        news.back()->NotificationType = type;
        news.back()->EnemyType = foe;
    }
    using Option = WallDefenseSequence::HelpNotifyExtractOption;
    const auto extract = [&](const auto& list, Option option)
    {
        std::string order;
        for (const auto& one : WallDefenseSequence::ExtractHelpNotification(list, option))
            order += std::to_string(one->NotiIndex);
        return order;
    };
    // 4 is the Apostle and 1 the Majin: the greater foe comes first.
    EXPECT_EQ(extract(news, Option::OnlySuccess), "41");
    // Requests lead, the Apostle's before the weak one's, then WaveEnd before WaveBadEnd. The
    // Invalid entry, 6, is dropped.
    EXPECT_EQ(extract(news, Option::ExcludeSuccess), "0532");
    EXPECT_EQ(extract(WallDefenseSystem::Notifications(), Option::OnlySuccess), "");
}

TEST_F(WallShowTest, TheCaptainSaysHowCloseItWas)
{
    const Time end = MakeTime(2027, 1, 13);
    Put<MstWdWaveScheduleRecord>(Master(), {{.Id = Storm, .SubId = 1, .End = end}, {.Id = Storm, .SubId = 2}});
    // The rows are thresholds in minutes: 60 left meets both and takes Early, one second less
    // falls to Late, and below 30 there is no text. Wave 2, the last, has its own line even with
    // an hour left.
    Put<MstWdWaveRewardRecord>(Master(),
        {{.Id = Storm, .RemainMinutes = 30, .RemainTimeType = MstWdRemainTimeTypeEnum::Late},
            {.Id = Storm, .RemainMinutes = 60, .RemainTimeType = MstWdRemainTimeTypeEnum::Early}});
    const auto say = [&](int64_t wave, int64_t secondsLeft)
    {
        return WallDefenseCutinCharaText::GetMessage(
            *Master().Get<MstWdWaveScheduleRecord>().At(size_t(wave - 1)), end - Span{secondsLeft * TicksPerSecond});
    };
    EXPECT_EQ(say(1, 3600), "Already? I hadn't finished shouting.");
    EXPECT_EQ(say(1, 3599), "That was close. Who's wearing my hat? The sea is.");
    EXPECT_EQ(say(1, 1799), "");
    EXPECT_EQ(say(2, 3600), "One last time. Then soup.");
}

TEST_F(WallShowTest, WhatIsSharedTellsHowFarTheStormIsBack)
{
    constexpr int64_t Event = 401;
    const auto player = MakeRef<UserData>();
    const auto info = MakeRef<WalldefenseInfo>(WalldefenseInfo{.EventId = Event, .MercuryCannonballCount = 12});
    player->WalldefenseInfos.push_back(info);
    // Taken from the design data, so the closing words follow whatever level the event ends on
    // there.
    const int64_t last = WallDefenses::GetWallDefenseWeakSpecialBossRecords(Event).back()->AppearLv;
    for (const auto& [level, expected] : std::initializer_list<std::pair<int64_t, std::string>>{
             {0, "We have just begun.\n"}, {7, "We drove off level 7.\n"},
             {last, "We drove off level " + std::to_string(last) + ".\nAll of them. The sea is quiet."}})
    {
        // The player holds the same record, so the change is part of what the next line hands
        // over.
        info->WeakDestroyLv = level;
        _hub->SetDirectUserData(player, {});
        const auto data = SnsContents::GetWallDefenseWeakProgress(Event);
        EXPECT_EQ(data.Message, expected);
        EXPECT_EQ(data.HashTags.front(), "SaltGun12");
    }
    // An event the player has no record of gives no message.
    EXPECT_EQ(SnsContents::GetWallDefenseWeakProgress(Event + 99).Message, "");
}

TEST_F(WallShowTest, NobodyLikesThemselves)
{
    const auto player = MakeRef<UserData>();
    player->Profile = MakeRef<ProfileData>();
    player->Profile->UserId = 7;
    _hub->SetDirectUserData(player, {});
    struct Case
    {
        std::vector<int64_t> Fighters; // the first one has done the most
        bool IsKnown, CanLike;
    };
    // The button needs a first fighter who is somebody else and whose profile came with the news.
    // Player 7 leads the first case; in the third 8 leads, but no profile is packed. Its seven
    // fighters also show that the list stops at five.
    for (const auto& [fighters, isKnown, canLike] :
        {Case{{7, 8, 9}, true, false}, {{8, 7, 9}, true, true}, {{8, 1, 2, 3, 4, 5, 7}, false, false}})
    {
        const auto news = MakeRef<WalldefenseHelpNotification>();
        for (const int64_t userId : fighters)
            news->DamageInfo.push_back(MakeRef<WalldefenseDamageInfo>(
                WalldefenseDamageInfo{.UserId = userId, .IsMvp = userId == fighters.front()}));
        if (isKnown)
            news->SerializedDisplayProfileDataList = {
                Pack(MakeRef<ProfileDisplayData>(ProfileDisplayData{.UserId = 8}))};
        const auto cutin = Make<WallDefenseCutinWin>("wall/CutinWin01");
        cutin->Initialize(news);
        EXPECT_EQ(FindObjectInChildren(cutin->GetSceneObject(), "LikeButton")->Get<AppButton>()->Interactable, canLike);
        size_t shown = 0;
        // A row may be there but inactive, so each adds 1 only if it is active.
        for (const auto& item : cutin->GetSceneObject()->GetAllInChildren<WallDefenseCutinWinItem>(true))
            shown += item->GetSceneObject()->IsActive();
        EXPECT_EQ(shown, std::min<size_t>(fighters.size(), 5));
        cutin->GetSceneObject()->Destroy();
    }
}
