/*
 * Leads the player through the outcome of a season challenge fight, one step after another. Play
 * sends the result first and ends at once if that fails. The items, the borders and the new score
 * that come of it are kept in members, and the later steps read them there. What was before the
 * fight comes from the battle's setting (ScorePre, RankPre) and from a copy of the user data. So
 * Send has to come before every step that compares the two.
 */
#include "season/SeasonChallengeBattleResult.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/report/ShareBattle.hpp"
#include "core/Message.hpp"
#include "core/util/CommonUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "kit/events/StoryTourPointResult.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/message_ids.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(SeasonChallengeBattleResult)

using enum SeMap::BundleCue;

namespace
{

// Neither the manager nor its setting is checked for null, so this page can only run while a
// battle is set up.
const BattleBasicData& Fight() { return *BattleManager::Instance()->Setting(); }

} // namespace

Routine SeasonChallengeBattleResult::Show()
{
    // The page belongs to this routine: it is made here and destroyed once Play has ended, also
    // when Play stops early after a failed Send.
    const Handle<SeasonChallengeBattleResult> page =
        Instantiate<SeasonChallengeBattleResult>(Template::Find("season/BattleResult"));
    co_yield page->Play();
    page->GetSceneObject()->Destroy();
}

void SeasonChallengeBattleResult::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_simpleAnimation, _textDamageSumValue, _textDamageSumValueEff, _infoNewRecord, _nullCountUpNextBorder,
            _textNextOrder, _textNextBorder, _countUpNextBorder, _resultRanking, _battleResultCharacterList, _textExp,
            _textGold, _commonLevelUp, _buttonSkip, _captureButton, _tapScreen, _reportPage));
}

void SeasonChallengeBattleResult::WhenCreated()
{
    SnsManager::ShareFrom(_captureButton, this, {Always, [] { return TellBattle(MstSnsMessageEnum::BattleResult); }});
    for (Component* part :
        std::initializer_list<Component*>{_simpleAnimation, _infoNewRecord, _buttonSkip, _captureButton})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_nullCountUpNextBorder, false);
    // Skipping destroys _commonLevelUp itself, so it can't be played a second time on this page.
    UIUtil::AddListener(_buttonSkip, {this, [this] { CommonUtil::SafeDestroySceneObject(_commonLevelUp); }});
}

Routine SeasonChallengeBattleResult::Play()
{
    // Has to be copied before Send: the hub is brought up to date with the answer, and a later
    // copy could already hold what the fight has given.
    const auto before = MakeRef<UserData>(Hub()->User()); // the tour counts from there
    if (!co_await Send())
        co_return;
    co_yield ShowScore();
    co_yield ShowLevelUps();
    // The button is there only while the finished page stands still and waits for the tap, so it
    // doesn't stay on through the report and the rewards.
    UIUtil::SetDisplay(_captureButton, true);
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    UIUtil::SetDisplay(_captureButton, false);
    co_yield ShowReport();
    co_yield ShowRewards();
    co_yield ShowStoryTourPoints(before);
}

Reply<bool> SeasonChallengeBattleResult::Send()
{
    const BattleResultData result = BattleManager::Instance()->GetResult();
    const auto answer =
        co_await Hub<SeasonChallenges>()->SendSeasonChallengeResult(result, result.BattleSeasonChallengeResult->Damage);
    // Awaited before the return, because Show takes the page away as soon as Play is over.
    co_yield DialogManager::TellFailure(answer);
    if (!IsSuccess(answer))
        co_return false;
    _itemModels = answer->GetItemList;
    _tempRankBorders = answer->RankBorderList;
    const auto& fight = Fight().BattleSeasonChallengeData;
    // Read from the hub only after the answer, so that it is the score with this fight in it.
    // ScorePre from the battle's setting is its counterpart.
    _scorePost = FieldOf(Hub<SeasonChallenges>()->GetSeasonChallengeWeekInfo(fight->EventId, fight->DayOfWeek),
        &SeasonChallengeWeekInfo::LatestScore);
    co_return true;
}

// ---- the damage, and how far it leads

Routine SeasonChallengeBattleResult::ShowScore()
{
    // May be null; experience and gold then show 0.
    const auto& spoils = Fight().ClientPartyBattleResult;
    _battleResultCharacterList->Initialize(spoils);
    UIUtil::SetText(_textExp, std::to_string(spoils ? spoils->GetCharaBaseExp() : 0));
    UIUtil::SetText(_textGold, std::to_string(spoils ? spoils->AddGold : 0));
    const int64_t damage = BattleManager::Instance()->Result()->BattleSeasonChallengeResult->Damage;
    _textDamageSumValue->Set(damage, true);
    UIUtil::SetText(_textDamageSumValueEff, StringExtensions::WithComma(damage));

    AudioManager::PlaySe(Se_Score01);
    UIUtil::SetDisplay(_simpleAnimation, true);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Default");
    // The new record shows the gain, not the score: from 1,200 to 1,500 it says 300. Without a
    // gain the sound and the pause of one second are left out too.
    if (const int64_t gain = _scorePost - Fight().BattleSeasonChallengeData->ScorePre; gain > 0)
    {
        AudioManager::PlaySe(Se_New_03);
        UIUtil::SetDisplay(_infoNewRecord, true);
        _infoNewRecord->SetAddPoint(gain);
        co_yield Seconds{1};
    }
    co_yield UpdateCountUpNextBorder();
}

// Counts down the distance to the next border. With the border at 5,000 and 4,200 points before,
// remaining is 800. Reaching 4,700 makes left 300, so the count runs from 800 to 300 and ends
// there. Reaching 5,300 makes left -300, so it runs from 800 to 0 and the new place or rank is
// played.
Routine SeasonChallengeBattleResult::UpdateCountUpNextBorder()
{
    const SeasonChallengeRankBorders borders(_tempRankBorders);
    const auto& fight = *Fight().BattleSeasonChallengeData;
    // The rank before is worked out with the borders just received, the same ones that give the
    // rank after, so the two can be compared.
    const auto rank = borders.GetTemporaryRank(fight.RankPre, fight.ScorePre);
    const auto next = borders.GetNextBorderScore(rank, fight.ScorePre);
    const int64_t remaining = next.BorderScore - fight.ScorePre, left = next.BorderScore - _scorePost;
    const int64_t newOrder = borders.GetTemporaryOrder(_scorePost);
    const auto newRank = borders.GetTemporaryRank(rank, _scorePost);
    // No border lies ahead of the old score, and the whole block stays hidden as WhenCreated left
    // it.
    if (remaining < 1)
        co_return;

    ShowNextOrder(next);
    UIUtil::SetDisplay(_nullCountUpNextBorder, true);
    UIUtil::SetText(_textNextBorder, StringExtensions::WithComma(remaining));
    // Without a better score the distance stands still at its old value.
    if (_scorePost <= fight.ScorePre)
        co_return;
    // Held at 0, as left turns negative once the border is passed.
    _countUpNextBorder->ForceSet(remaining, std::max<int64_t>(left, 0), true);
    _countUpNextBorder->Play();
    while (_countUpNextBorder->IsPlaying())
        co_yield Frame{};
    if (left > 0)
        co_return;
    // A place in the order goes before a rank. The rank is played only when there is no place and
    // it differs from the one before; otherwise nothing follows the count.
    if (newOrder > 0)
        co_yield _resultRanking->PlayTemporaryOrder(newOrder, {});
    else if (newRank != rank)
        co_yield _resultRanking->PlayTemporaryRank(newRank, {});
}

void SeasonChallengeBattleResult::ShowNextOrder(const SeasonChallengeTemporaryRankBorder& next)
{
    const auto ranks = Master().Get<MstSeasonChallengeRankTypeParamRecord>();
    // A border with an order of 1 or more names a place; any other names the rank, by its display
    // name in the master data.
    UIUtil::SetText(_textNextOrder,
        next.Order >= 1
            ? Message::Get(MstMessageTypeEnum::NextOrderRemain, {next.Order})
            : Message::Get(MstMessageTypeEnum::NextRankRemain,
                  {FieldOf(GetRecord(ranks, next.Rank), &MstSeasonChallengeRankTypeParamRecord::DisplayName)}));
}

// ---- who has learned from it

Routine SeasonChallengeBattleResult::ShowLevelUps()
{
    co_yield _battleResultCharacterList->AddExp();
    co_yield _battleResultCharacterList->LevelUp();
    co_yield _battleResultCharacterList->SpiritLevelUp();
    const auto& spoils = Fight().ClientPartyBattleResult;
    const auto levels = spoils ? CommonLevelUpData::Of(*spoils) : CommonLevelUpData();
    // The big display is left out when nobody rose or the fight was an automatic one; the list of
    // characters has played its own steps by then in either case.
    if (levels.IsLevelUpAny() && !Fight().UseAutoBattleResult)
    {
        UIUtil::SetDisplay(_buttonSkip, true);
        co_yield _commonLevelUp->Play(levels);
        UIUtil::SetDisplay(_buttonSkip, false);
    }
    _battleResultCharacterList->SetLevelUpDisplay(false);
}

Routine SeasonChallengeBattleResult::ShowReport()
{
    // Hangs below this page and is destroyed by hand as soon as it says it is finished, before the
    // rewards come.
    const Handle<BattleReport> report = Instantiate<BattleReport>(_reportPage, GetSceneObject());
    report->Initialize({.DisplayOnlyDetail = true, .EnableTapScreen = true});
    while (!report->IsFinish())
        co_yield Frame{};
    report->GetSceneObject()->Destroy();
}

// ---- what is given

Routine SeasonChallengeBattleResult::ShowRewards()
{
    // A copy, because ShowStoryTourPoints still needs the whole of _itemModels. Of five items with
    // two tagged as daily reward, only those two are shown here, and with none the step is
    // skipped.
    auto rewards = _itemModels;
    std::erase_if(rewards, [](const auto& item) { return item->Tag != EnumTagType::SeasonChallengeDailyReward; });
    if (!rewards.empty())
        co_yield ResultItemGet::Show(std::move(rewards), ResultItemGet::DispMode::Normal, "");
}

Routine SeasonChallengeBattleResult::ShowStoryTourPoints(Ref<const UserData> before)
{
    // Gets the new items together with the old event items and tour infos, so the points can be
    // told from what was there before.
    return StoryTourPointResult::Show(GetSceneObject(),
        {.ResultMode = StoryTourPointResult::ResultMode::SeasonChallengeBattle,
            .CurrentPartyData = Fight().PartyData,
            .EventId = Fight().BattleSeasonChallengeData->EventId,
            .RewardList = _itemModels,
            .EventItemDataList = before->EventItems,
            .StoryTourInfoList = before->StoryTourInfos});
}

} // namespace App
