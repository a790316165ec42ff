/*
 * Runs the result screen as one routine, started on creation. It first waits for the server's
 * answer, then fills and plays the panel, and after the player leaves it shows items, experience
 * and the call to friends, as the outcome allows. The fight's own result data and the lists in
 * WallDefenseSystem are shared by these steps, so their order matters.
 */
#include "wall/fight/WallDefenseBattleResult.hpp"

#include "audio/AudioManager.hpp"
#include "battle/flow/BattleManager.hpp"
#include "battle/productions/BattleResultCharacterList.hpp"
#include "battle/productions/BattleResultExit.hpp"
#include "battle/world/BattleCore.hpp"
#include "core/Message.hpp"
#include "core/util/CommonUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/common/ConstantsExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "kit/levelup/CommonLevelUp.hpp"
#include "kit/players/PlayerHooks.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"
#include "wall/WallDefenseSystem.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(WallDefenseBattleResult)

using BattleConstants::BattleResultEnum;

namespace
{

// Neither this nor the next one checks for null: the battle manager, its result and its setting
// must be there as long as this screen runs.
const BattleResultData& Result() { return *BattleManager::Instance()->Result(); }

// Not a copy: what is changed through it is seen by everybody who reads the fight's setting.
ClientPartyBattleResult& Worth() { return *BattleManager::Instance()->Setting()->ClientPartyBattleResult; }

} // namespace

void WallDefenseBattleResult::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _animationBestDamage, _imageFoe, _hpGauge, _nullWin, _nullLose, _nullWindow,
        _textLose, _textLoseSub, _textDamageSum, _textInitialDamage, _textCharacterDamage, _battleResultCharacterList,
        _commonLevelUp, _buttonSkip, _exit));
}

void WallDefenseBattleResult::WhenCreated()
{
    // Skipping removes the level-up display itself; Play goes on from there to whatever is left.
    UIUtil::AddListener(_buttonSkip, {this, [this] { CommonUtil::SafeDestroySceneObject(_commonLevelUp); }});
    Run(Play(BattleNews::Hold(BattleNews::Show::Result)));
}

Routine WallDefenseBattleResult::Play(BattleNews::Hold hold)
{
    // The hold lives as long as this routine, so it is let go after the last step, not when the
    // panel closes.
    const auto held = std::move(hold);
    const auto system = WallDefenseSystem::Instance();
    // Has to be read before the wait, as the answer changes the score. From 12000 to 15000, the
    // added score is 3000.
    const int64_t scoreBefore = FieldOf(system->GetInfo(), &WalldefenseInfo::Score);
    co_yield system->WaitForResult();
    const int64_t addedScore = FieldOf(system->GetInfo(), &WalldefenseInfo::Score) - scoreBefore;

    const BattleResultEnum result = Result().BattleResultEnum;
    const bool isWon = result == BattleResultEnum::Win;
    // Waits for the foe's picture, so that the panel doesn't come in without it.
    co_yield ShowFoe();
    ShowOutcome();
    ShowDamage(addedScore);
    AudioManager::PlaySe(isWon ? SeMap::BundleCue::Se_Win_01 : SeMap::BundleCue::Se_Lose_01);
    UIUtil::SetDisplay(_animation, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    if (addedScore > 0)
    {
        UIUtil::SetDisplay(_animationBestDamage, true);
        co_yield UIUtil::WaitForPlayAnimation(_animationBestDamage, "Default");
        UIUtil::Restart(_animationBestDamage, "Loop");
    }
    _exit->SetReportEnable(true);
    co_yield _exit->WaitForLeave();

    if (!system->AddItemList.empty())
        co_yield system->UpdateResultItemGet(system->AddItemList);
    // Running out of time or turns is neither a win nor a loss: it brings experience here and the
    // call to friends below. A loss brings only the latter, a win only the former.
    if (result != BattleResultEnum::Lose)
        co_yield ShowExp();
    if (!isWon)
        co_yield OfferFriends();
}

Routine WallDefenseBattleResult::ShowFoe()
{
    // Just a wrapper around the display data of the result, so that the gauge can read it; it
    // isn't one of the system's foes.
    const WallDefenseTargetData target{.HelpDisplayData = Result().BattleWallDefenseResult->WalldefenseHelpDisplayData};
    _hpGauge->Initialize(target, false);
    SpriteManager::SetEnemyKneeUp(_imageFoe, GetEnemySpriteType(target.GetEnemyTypeEnum()), target.GetEnemyId(),
        SpriteManager::CharaKneeUpPart::All, _loadInfo);
    co_yield _loadInfo.LoadState;
}

void WallDefenseBattleResult::ShowOutcome()
{
    const BattleResultEnum result = Result().BattleResultEnum;
    const bool isWon = result == BattleResultEnum::Win, isLost = result == BattleResultEnum::Lose;
    UIUtil::SetDisplay(_nullWin, isWon);
    // The panel for losing also serves when time or turns ran out; only its text tells them apart,
    // and the line below it is for a real loss.
    UIUtil::SetDisplay(_nullLose, !isWon);
    UIUtil::SetDisplay(_textLoseSub, isLost);
    const bool isTurnZero = BattleCore::Instance()->Clock.IsTurnLimit();
    UIUtil::SetText(_textLose,
        Message::Get(isLost  ? MstMessageTypeEnum::Lose
                : isTurnZero ? MstMessageTypeEnum::TurnZero
                             : MstMessageTypeEnum::TimeUp));

    // Has to come before the list is initialized below, as that is handed the same object and
    // would otherwise get the experience that was not earned.
    if (isLost) // nobody has learned anything
    {
        for (auto& [position, unit] : Worth().UnitResults)
            unit.CharaAfterLvData.RealAddExp = unit.SpiritAfterLvData.RealAddExp = 0;
        Worth().MainSpiritAfterLvData.RealAddExp = 0;
    }
    _battleResultCharacterList->Initialize(BattleManager::Instance()->Setting()->ClientPartyBattleResult);
}

void WallDefenseBattleResult::ShowDamage(int64_t addedScore)
{
    using StringExtensions::WithComma;
    const BattleWallDefenseResult& wall = *Result().BattleWallDefenseResult;
    // An added score of 3000 is put behind the sum in half size, as (+3,000); without a gain there
    // is no bracket.
    UIUtil::SetText(_textDamageSum,
        WithComma(wall.Damage) + (addedScore > 0 ? "<size=50%>(+" + WithComma(addedScore) + ")</size>" : ""));
    UIUtil::SetText(_textInitialDamage, WithComma(wall.InitialDamage));
    UIUtil::SetText(_textCharacterDamage, WithComma(wall.CharacterDamage()));
}

Routine WallDefenseBattleResult::ShowExp()
{
    co_yield _battleResultCharacterList->AddExp();
    co_yield _battleResultCharacterList->LevelUp();
    co_yield _battleResultCharacterList->SpiritLevelUp();
    // Taken from the same data that the list has just shown. The level-up display is left out if
    // nothing rose or if results pass automatically.
    const auto levels = CommonLevelUpData::Of(Worth());
    if (!levels.IsLevelUpAny() || BattleManager::Instance()->Setting()->UseAutoBattleResult)
        co_return;
    UIUtil::SetDisplay(_buttonSkip, true);
    co_yield _commonLevelUp->Play(levels);
    UIUtil::SetDisplay(_buttonSkip, false);
}

Routine WallDefenseBattleResult::OfferFriends()
{
    const auto system = WallDefenseSystem::Instance();
    auto friends = List<Ref<FriendData>>::Empty();
    // Friends whom the hub doesn't know, or who have no profile, are left out, as there would be
    // nothing to show.
    for (const int64_t userId : system->HelpRequestFriendUserIds)
        if (const auto data = Hub<ShopAndFriends>()->GetFriendData(userId); data && data->ProfileDisplayData)
            friends.push_back(data);
    // Adds those who passed foes on, unless they are listed already. Requests to 7 and 9 with
    // wanted profiles 9 and 12 give 7, 9 and 12. Such an entry has only an id and a profile.
    for (const auto& profile : system->WantedProfiles)
        if (std::ranges::count(friends, profile->UserId, [](const auto& one) { return one->FriendId; }) == 0)
            friends.push_back(
                MakeRef<FriendData>(FriendData{.FriendId = profile->UserId, .ProfileDisplayData = profile}));
    if (!friends.empty())
        co_yield PlayerHooks::OfferFriends(GetSceneObject(),
            {.Title = Message::Get(MstMessageTypeEnum::RequestForHelpToFriends),
                .FriendDatas = friends,
                .Tag = Message::Get(MstMessageTypeEnum::RequestForHelp),
                .DispGoodButton = true});
}

} // namespace App
