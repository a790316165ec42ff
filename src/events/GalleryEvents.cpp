/*
 * Fills one scene with samples of the parts that event screens share, so their states can be
 * compared side by side. WhenStarted builds the fixed rows from made-up values and ends with the
 * escape footer. The bound operations then play animations, open windows under _window or switch
 * the footer. Samples that need real records take the first one with a positive id from the master
 * data, and the wall result also reads the user's own data, so both have to be loaded before.
 */
#include "dialogs/DialogManager.hpp"
#include "events/EventCmnFooter.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "hub/party/ClientParties.hpp"
#include "kit/events/EscapeFeatherBonus.hpp"
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/events/EventCmnAp.hpp"
#include "kit/events/EventCmnFriendActivity.hpp"
#include "kit/events/EventCmnResultRanking.hpp"
#include "kit/events/EventCommonReward.hpp"
#include "kit/events/EventResultGameOver.hpp"
#include "kit/events/EventTopPeriod.hpp"
#include "kit/events/RankingDetailPartyListItem.hpp"
#include "kit/events/RankingNumber.hpp"
#include "kit/events/RankingScoreItem.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "kit/players/FriendListItem.hpp"
#include "kit/players/TitleEditWindow.hpp"

#include "core/time/TimeUtil.hpp"
#include "records/master/escape.hpp"
#include "records/master/event.hpp"
#include "records/master/rescue.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/profile.hpp"

namespace App
{

// Whatever all events are made of, in its states: scenes/GalleryEvents. It asks the design data, so log in before.
class GalleryEvents final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_friends, _numbers, _scores, _members, _grades, _friend, _number, _score, _member, _grade,
            _periods, _stamina, _feathers, _footer, _ranking, _activity, _window));
        // A new Show or Foot method has to be listed here or below to be bound as an operation.
        fields.BindOperations(this,
            NAMED(&GalleryEvents::ShowPlace, &GalleryEvents::ShowClass, &GalleryEvents::ShowFriend,
                &GalleryEvents::ShowFeathers, &GalleryEvents::ShowRewards, &GalleryEvents::ShowGameOver,
                &GalleryEvents::ShowTitles, &GalleryEvents::ShowTitle, &GalleryEvents::ShowGlims,
                &GalleryEvents::ShowPoints));
        fields.BindOperations(this,
            NAMED(&GalleryEvents::FootEscape, &GalleryEvents::FootRescue, &GalleryEvents::FootWall,
                &GalleryEvents::FootSeason, &GalleryEvents::FootTour));
    }

    void WhenStarted() override
    {
        using Mode = FriendListItem::DispMode;
        // Only the List sample is a favorite. MakeFriend gives the other two the lower rank and a
        // name with an unclosed color tag, which shows what a row does with markup in a name.
        for (const Mode mode : {Mode::List, Mode::Search, Mode::Summarize})
            Instantiate<FriendListItem>(_friend, _friends)->Initialize(MakeFriend(mode == Mode::List), mode, {});
        using Class = MstSeasonChallengeRankTypeEnum;
        // The first three places, then numbers of two, four and five digits to try the width and
        // the grouping, and 0 for a player without a place.
        for (const int64_t place : {1, 2, 3, 42, 1234, 56789, 0})
            Instantiate<RankingNumber>(_number, _numbers)->Setup(place, Class::None, Rescue);
        // The same place 7 is shown without a class and then with three classes, so only the class
        // differs between these samples.
        Instantiate<RankingNumber>(_number, _numbers)->Setup(7, Class::None, SeasonChallenge);
        for (const Class rank : {Class::S1Rank, Class::BRank, Class::D1Rank})
            Instantiate<RankingNumber>(_number, _numbers)->Setup(7, rank, SeasonChallenge);
        // Wall defense comes twice, with event ids 1 and 3 and with scores from two digits to
        // seven, as the item is given the id besides the type.
        for (const auto& [event, id, score] : {std::tuple(Rescue, 1, 41), {Escape, 1, 83456}, {WallDefense, 1, 12},
                 {WallDefense, 3, 1234567}, {SeasonChallenge, 1, 38420}})
            Instantiate<RankingScoreItem>(_score, _scores)
                ->Setup({.EventType = event, .EventId = id, .Score = score, .RankPoint = 1200});
        // Style 0 stands for a member without a style; the rarity stays 4 throughout, so only the
        // style varies.
        for (const int64_t style : {1101101, 1101400, 0})
            Instantiate<RankingDetailPartyListItem>(_member, _members)
                ->Initialize({MakeRef<RankingPartyUnitData>(RankingPartyUnitData{.StyleId = style, .RarityId = 4})});
        using Grade = MstEscapeClearRankTypeEnum;
        for (const Grade grade : {Grade::S3rank, Grade::Srank, Grade::Arank, Grade::Brank, Grade::None})
            Instantiate<EscapeRankIcon>(_grade, _grades)->Initialize(grade, false);

        const Time now = TimeUtil::ServerTime();
        using Way = EventTopPeriod::DispType;
        // The index is cast to the display type, so the scene has to list the periods in the order
        // of that enum and hold no more of them than it has values. They share one span, from now
        // until four days later.
        for (size_t i = 0; i < _periods.size(); ++i)
            _periods[i]->Setup({.Type = Way(i), .StartTime = now, .EndTime = now + Span{TicksPerDay * 4}});
        _stamina->Setup({.EventType = Escape});
        _feathers->Initialize(2, 30, false, 2, false);
        FootEscape();
    }

    static Ref<FriendData> MakeFriend(bool isFavorite)
    {
        const auto profile = MakeRef<ProfileDisplayData>();
        profile->UserName = isFavorite ? "Wren" : "<color=#F00>Tern";
        profile->Message = "Gone for salt. Third time today.";
        // Counted back from the server's time, so the last login is three hours old whenever the
        // gallery is opened.
        profile->LastLoginTime = TimeUtil::ServerTime() - Span{3 * TicksPerHour};
        profile->CharaLvSum = 388;
        profile->TitleId = 90007;
        profile->PublicFavoriteStyle = 1101100;
        profile->ContributionRank = isFavorite ? MstContributionRankEnum::SSPRank : MstContributionRankEnum::DRank;
        return MakeRef<FriendData>(FriendData{.IsFavorite = isFavorite, .ProfileDisplayData = profile});
    }

    // ---- what comes and goes

    void ShowPlace() { Run(_ranking->PlayTemporaryOrder(214, {})); }
    void ShowClass() { Run(_ranking->PlayTemporaryRank(MstSeasonChallengeRankTypeEnum::ARank, {})); }
    void ShowFriend()
    {
        // Event, mission and sub id all come from one record, so that they fit together.
        const auto mission = First<MstEscapeMissionSetRecord>();
        _activity->Setup({.ActivityData = MakeRef<ActivityData>(ActivityData{.UserName = "Wren",
                              .StyleId = 1101100,
                              .EventType = Escape,
                              .EventId = mission->Id,
                              .MissionId = mission->MissionId,
                              .MissionSubId = mission->SubId})});
    }
    void ShowFeathers()
    {
        // The path names the template and the type argument names the component that is set up on
        // it; the two have to be changed together.
        const auto dialog = MakeRef<Dialog::Setting>("Feathers", "events/EscapeFeatherBonusDialogContent");
        dialog->InitializeContent<EscapeFeatherBonusDialogContent>(
            EscapeFeatherBonusDialogContent::Setting{First<MstEscapeRecord>(), First<MstEscapeDungeonSetRecord>()});
        DialogManager::OpenModeless(dialog);
    }
    void ShowRewards()
    {
        // The focus and the record belong together: the season rewards are asked for, and a season
        // challenge is the only source given.
        const auto dialog = MakeRef<Dialog::Setting>("Rewards", "events/EventCommonRewardDialogContent");
        dialog->InitializeContent<EventCommonRewardDialogContent>(EventCommonRewardDialogContent::Setting{
            .FocusRewardType = EventCommonRewardDialogContent::RewardType::Season,
            .SeasonChallengeRecord = First<MstSeasonChallengeRecord>()});
        DialogManager::OpenModeless(dialog);
    }
    // The caller has to see to the closing: each window opened through here gets a callback that
    // destroys its scene object.
    template <class Window>
    Handle<Window> Open(const char* name)
    {
        return Instantiate<Window>(Template::Find(name), _window);
    }
    void ShowGameOver()
    {
        const auto panel = Open<EventResultGameOver>("events/EventResultGameOver");
        // Any click closes the panel, as the string that comes with it is ignored. It is set
        // before StartIn runs, so no click goes unanswered.
        panel->OnClick = {panel, [panel](const std::string&) { panel->GetSceneObject()->Destroy(); }};
        panel->Run(panel->StartIn(Escape));
    }
    void ShowTitles() { Run(TitleEditWindow::Show(_window)); }
    void ShowTitle()
    {
        const auto window = Open<TitleInfoWindow>("profile/TitleInfoWindow");
        window->Initialize(90012, {window, [window] { window->GetSceneObject()->Destroy(); }});
    }
    void ShowGlims()
    {
        const auto window = Open<EscapeComInfoSpiritBuff>("events/EscapeComInfoSpiritBuff");
        window->Initialize(301, 1, {window, [window] { window->GetSceneObject()->Destroy(); }});
    }

    void ShowPoints() // as after a fight at the wall, where some of the player's first crew count more
    {
        const auto tourId = DungeonResults::GetHoldStoryTourEventId();
        // The item id is the number of the event type StoryTour, not the id of a tour; which tour
        // is meant stands in EventId alone.
        const ItemModel lanterns{
            .ItemType = MstItemTypeEnum::EventItem, .ItemId = int64_t(StoryTour), .ItemCount = 1234, .EventId = tourId};
        // Only the reward of 1234 lanterns is made up. The party, the event items and the tours
        // are those of the logged-in user, so the result differs from one account to the next.
        Run(StoryTourPointResult::Show(_window,
            {.ResultMode = StoryTourPointResult::ResultMode::WallDefenseBattle,
                .CurrentPartyData = Hub<ClientParties>()->GetClientPartyData(1),
                .EventId = GetEventId(WallDefense),
                .RewardList = {MakeRef<ItemModel>(lanterns)},
                .EventItemDataList = Hub()->User().EventItems,
                .StoryTourInfoList = Hub()->User().StoryTourInfos}));
    }

    // ---- the foot of each event

    template <class Row>
    static Ref<const Row> First() // that is one
    {
        // Rows with an id of 0 or less are passed over.
        return Master().Get<Row>().Find([](const Row& row) { return row.Id > 0; });
    }
    // Escape, rescue and wall defense have tables of their own here; every other type, StoryTour
    // included, gets the id of the first season challenge.
    static int64_t GetEventId(MstEventTypeEnum event)
    {
        return event == Escape     ? FieldOf(First<MstEscapeRecord>(), &MstEscapeRecord::Id)
            : event == Rescue      ? FieldOf(First<MstRescueRecord>(), &MstRescueRecord::Id)
            : event == WallDefense ? FieldOf(First<MstWdRecord>(), &MstWdRecord::Id)
                                   : FieldOf(First<MstSeasonChallengeRecord>(), &MstSeasonChallengeRecord::Id);
    }
    void FootEscape() { ShowFoot(Escape, 0); }
    void FootRescue() { ShowFoot(Rescue, 1500); }
    void FootWall() { ShowFoot(WallDefense, 12); }
    void FootSeason() { ShowFoot(SeasonChallenge, 38420); }
    void FootTour() { ShowFoot(StoryTour, 0); }
    // Place and time are the same for each event, so a switch changes only the type, its id and
    // the points. The time is 65250 milliseconds, which EventFooterScore::GetTimeText writes as
    // 01'05"250.
    void ShowFoot(MstEventTypeEnum event, int64_t point)
    {
        _footer->UpdateCurrentParty();
        _footer->Setup({.EventType = event,
            .EventId = GetEventId(event),
            .RankingNum = 1234,
            .Point = point,
            .Time = Span{65'250 * TicksPerSecond / 1000}});
    }

    using enum MstEventTypeEnum;

    // Parents of the samples: each template below is cloned into the container with its plural
    // name, _friend into _friends. _window is the parent of whatever the operations open.
    Handle<SceneObject> _friends, _numbers, _scores, _members, _grades, _window;
    Ref<const Template> _friend, _number, _score, _member, _grade;
    std::vector<Handle<EventTopPeriod>> _periods; // one for each way to say it
    Handle<EventCmnAp> _stamina;
    Handle<EscapeDashBonusDetail> _feathers;
    Handle<EventCmnFooter> _footer;
    Handle<EventCmnResultRanking> _ranking;
    Handle<EventCmnFriendActivity> _activity;
};

HOVRA_COMPONENT(GalleryEvents)

} // namespace App
