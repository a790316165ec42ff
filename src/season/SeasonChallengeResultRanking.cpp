/*
 * Plays the best players of a season as a full-screen show and removes it when the player is
 * through. Show creates the object, Setup sorts the rows and fills the cards, and Play waits for
 * their pictures before the groups come in, from the lowest places up to the first three. The two
 * buttons steer the routines through flags that are polled frame by frame: a tap on the screen
 * ends the current group, a skip leads straight to the best.
 */
#include "season/SeasonChallengeResultRanking.hpp"

#include "audio/AudioManager.hpp"
#include "base/Codec.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "hub/HubBase.hpp"
#include "rankings/RankingResultSequence.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "sns/SnsManager.hpp"
#include "storage/AppPrefs.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SeasonChallengeResultRanking)

void SeasonChallengeResultRanking::Join()
{
    // The event id is used as the id of a season here, and the season's RewardStart serves as the
    // time of the count.
    RankingResultSequence::ShowSeasonTop = {Always, [](SceneObject* parent, int64_t eventId, const Text& pastRanking)
        {
            const auto season = Master().Get<MstSeasonChallengeRecord>().Get(eventId);
            Setting setting{.Fixed = true,
                .UpdateTime = FieldOf(season, &MstSeasonChallengeRecord::RewardStart),
                .SeasonName = FieldOf(season, &MstSeasonChallengeRecord::Title)};
            Unpack(pastRanking, setting.RankingDisplayDatas);
            return Show(parent, std::move(setting));
        }};
}

Routine SeasonChallengeResultRanking::Show(Handle<SceneObject> parent, Setting setting)
{
    if (setting.RankingDisplayDatas.empty())
        co_return;
    // Taken out first, because the setting is moved into Setup before Play needs the value.
    const bool isFixed = setting.Fixed;
    const Handle<SeasonChallengeResultRanking> ranking =
        Instantiate<SeasonChallengeResultRanking>(Template::Find("season/ResultRanking"), parent);
    ranking->Setup(std::move(setting));
    co_yield ranking->Play(isFixed);
    ranking->GetSceneObject()->Destroy();
}

void SeasonChallengeResultRanking::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_anim, _objEffect, _objTapScreen, _objLowItems, _objMiddleItems, _textTitle, _textSeasonNum,
        _textUpdateTime, _btnSkip, _btnScreen, _captureButton, _controls, _listItems));
}

void SeasonChallengeResultRanking::WhenCreated()
{
    UIUtil::AddListener(_btnSkip, {this, &SeasonChallengeResultRanking::OnClickSkip});
    UIUtil::AddListener(_btnScreen, {this, [this] { _tapScreen = true; }});
    // Play brings the skip button back when there is something to skip; the other two wait for the
    // first card to stand still.
    for (SceneObject* object :
        std::initializer_list<SceneObject*>{_objEffect, _objTapScreen, _btnSkip->GetSceneObject()})
        UIUtil::SetDisplay(object, false);
}

void SeasonChallengeResultRanking::Setup(Setting setting)
{
    using enum MstMessageTypeEnum;
    // Only the report of a running season notes when it was shown; a final result leaves that time
    // alone.
    if (!setting.Fixed)
        AppPrefs::SetSeasonChallengeProgressDisplayTime(TimeUtil::ServerTime());
    UIUtil::SetText(_textTitle, Message::Get(setting.Fixed ? BestKnightSquad : ProgressReport));
    UIUtil::SetText(_textSeasonNum, setting.SeasonName);
    UIUtil::SetText(_textUpdateTime, Message::Get(RankingTallyTime, {AppTimeUtil::GetMdHmString(setting.UpdateTime)}));

    // The closure holds its own title and time, since setting is a parameter of Setup and gone by
    // the time somebody shares.
    SnsManager::ShareFrom(_captureButton, this,
        {Always, [title = std::string(setting.SeasonName), time = setting.UpdateTime]
            { return SnsContents::GetEventRankingTop10(title, time); }},
        {}, _controls);
    UIUtil::SetDisplay(_captureButton, false); // until there is somebody to show

    auto& rows = setting.RankingDisplayDatas;
    // Sorting comes before the cut, so surplus rows are lost from the bottom: 12 rows on 10 cards
    // drop the two with the highest Order. Cards without a row are hidden.
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->Order; });
    _rankingNum = std::min(rows.size(), _listItems.size());
    for (size_t i = 0; i < _listItems.size(); ++i)
    {
        UIUtil::SetDisplay(_listItems[i], i < _rankingNum);
        if (i >= _rankingNum)
            continue;
        // If a player's data can't be unpacked or is null, a default record takes its place, so
        // the card still shows the place and no gap appears.
        Ref<RankingDisplayUserData> user;
        if (!Unpack(rows[i]->SerializedRankingDisplayUserData, user) || !user)
            user = MakeRef<RankingDisplayUserData>();
        SeasonChallengeResultRankingItem::Setting card{.IsOwn = rows[i]->UserId == Hub()->GetUserId(),
            .OrderNum = rows[i]->Order,
            .TitleId = user->TitleId,
            .StyleId = user->StyleId,
            .ContributionRank = user->ContributionRank,
            .PlayerName = user->Name};
        // The first card alone gets this callback. It fires when that card begins to loop, so the
        // effect and the tap hint don't appear before the winner stands.
        if (i == 0)
            card.PlayLoopCallback = {this, [this]
                {
                    UIUtil::SetDisplay(_objEffect, true);
                    UIUtil::SetDisplay(_objTapScreen, true);
                }};
        _listItems[i]->Setup(card);
    }
}

Routine SeasonChallengeResultRanking::Play(bool isFixed)
{
    UIUtil::PlaySafe(_anim, isFixed ? "Default" : "InterimReport_In");
    // No group starts until the cards in use have their pictures; the hidden cards aren't asked.
    const auto isLoaded = [](const auto& card) { return card->IsLoadFinished(); };
    while (!std::all_of(_listItems.begin(), _listItems.begin() + ptrdiff_t(_rankingNum), isLoaded))
        co_yield Frame{};
    co_yield Seconds{0.1f};
    UIUtil::SetDisplay(_captureButton, true);
    // The groups are index ranges: 7 to the end, 3 to 6, then 0 to 2. With five rows the low group
    // is left out, cards 3 and 4 come in, then the first three. With three rows or fewer there is
    // nothing to skip, and only PlayBest runs.
    UIUtil::SetDisplay(_btnSkip, _rankingNum > HighBorder);
    if (_rankingNum > MiddleBorder)
        co_yield PlayRank(MiddleBorder, _rankingNum, _objLowItems);
    if (_rankingNum > HighBorder && !_tapSkip)
        co_yield PlayRank(HighBorder, std::min(_rankingNum, MiddleBorder), _objMiddleItems);
    UIUtil::SetDisplay(_btnSkip, false);
    co_yield PlayBest();
}

Routine SeasonChallengeResultRanking::PlayRank(size_t start, size_t end, Handle<SceneObject> group)
{
    // Cleared for each group, or a tap made earlier would end this one at once.
    _tapScreen = false;
    for (size_t i = start; i < end; ++i)
        _listItems[i]->PlayIn();
    // A skip ends the wait too; when it comes during the low group, Play passes over the middle
    // one.
    while (!_tapScreen && !_tapSkip)
        co_yield Frame{};
    UIUtil::SetDisplay(group, false);
}

// A tap ends it, also while they are still on their way.
Routine SeasonChallengeResultRanking::PlayBest()
{
    _tapScreen = false;
    AudioManager::PlaySe(SeMap::BundleCue::Se_Ranking_In);
    // After a skip the cards stand at once instead of coming in. PlayLoop still fires the first
    // card's callback, so the tap hint appears on this way as well.
    for (size_t i = 0; i < std::min(_rankingNum, HighBorder); ++i)
        if (_tapSkip)
            _listItems[i]->PlayLoop();
        else
            _listItems[i]->PlayIn();
    while (!_tapScreen)
        co_yield Frame{};
}

void SeasonChallengeResultRanking::OnClickSkip()
{
    // Both groups vanish with the press, whichever is playing. The flag is not cleared again, as
    // PlayBest still reads it.
    UIUtil::SetDisplay(_objLowItems, false);
    UIUtil::SetDisplay(_objMiddleItems, false);
    _tapSkip = true;
}

} // namespace App
