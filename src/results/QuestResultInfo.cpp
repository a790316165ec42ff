/*
 * Tells a finished quest step by step, with the caller running the routines one after another.
 * SetSetting has to come first and bring a QuestResult, because the steps and most questions read
 * it through Dungeon and Found. StartTitle shows the place and the title and, for a normal quest,
 * sets mission, rank and item list going; WaitMission, WaitRank and WaitItem then see each of them
 * through. StartItem and StartWorldLayerBondUp stand on their own and end at once when they have
 * nothing to tell.
 */
#include "results/QuestResultInfo.hpp"

#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/dungeon/DungeonResults.hpp"
#include "kit/marks/CommonBackground.hpp"
#include "kit/results/CommonFlagBackground.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "results/QuestResultItemList.hpp"
#include "results/QuestResultMission.hpp"
#include "results/QuestResultTitle.hpp"
#include "results/ResultPlayerRank.hpp"
#include "results/ResultPlayerRankUp.hpp"
#include "results/ResultWorldLayerBondUp.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(QuestResultInfo)

void QuestResultInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_infoCanvas, _bgTop, _nullBondResult, _anim, _flagBg, _title, _mission, _itemList, _playerRank,
        _playerRankUp, _resultBondUp, _noStars));
    // The background may be absent from a scene, which is why HideBgParticle tests it.
    fields.BindOptional(NAMED(_bg));
}

void QuestResultInfo::WhenCreated()
{
    UIUtil::SetDisplay(_playerRankUp, false);
    for (Component* part : std::initializer_list<Component*>{_title, _mission, _playerRank, _itemList})
        UIUtil::SetDisplay(part, false);
}

// Null when the quest has no dungeon element or that element has no result, so callers need a
// fallback such as 0 Exp or an empty list.
const DungeonResultData* QuestResultInfo::Found() const
{
    const auto* dungeon = Dungeon();
    return dungeon ? dungeon->DungeonResult.get() : nullptr;
}

void QuestResultInfo::HideBgParticle()
{
    if (_bg)
        _bg->HideParticle();
}

void QuestResultInfo::PlayShake() { UIUtil::Restart(_anim, "Shake01"); }

// ---- what is asked of the result

bool QuestResultInfo::CheckStarMissionEnable() const
{
    const MasterdataAccessor& master = Master();
    const auto* dungeon = Dungeon();
    const auto row = dungeon ? master.Get<MstDungeonRecord>().Get(dungeon->DungeonId) : nullptr;
    return row && IsEnableStarMission(row, master);
}

bool QuestResultInfo::CheckAchieve(MstDungeonStarEnum star) const
{
    const auto* dungeon = Dungeon();
    // Stars are compared as an ordered level: whoever has reached Star3 has also achieved Star1
    // and Star2.
    return dungeon && dungeon->AfterDiffData && dungeon->AfterDiffData->StarMission >= star;
}

bool QuestResultInfo::CheckFirstAchieve(MstDungeonStarEnum star) const
{
    const auto* dungeon = Dungeon();
    // CheckAchieve comes first and also guards against a null dungeon. Without earlier data each
    // achieved star is new; going from Star1 to Star3 makes Star2 and Star3 new, but not Star1.
    return CheckAchieve(star) && (!dungeon->BeforeDiffData || dungeon->BeforeDiffData->StarMission < star);
}

bool QuestResultInfo::CheckWorldLayerBondResult() const
{
    // A missing result answers true here, so a caller that goes on to read the result must test it
    // as well.
    const auto& result = _setting.QuestResult;
    return !result || !result->BattleBondupCharaIds.empty() || result->GetTotalRealAddBondPoint() >= 1;
}

std::string QuestResultInfo::PlaceAndName() const
{
    // A given place name wins; the layer and quest names are looked up only when it is empty.
    if (!_setting.PlaceName.empty())
        return _setting.PlaceName;
    const MasterdataAccessor& master = Master();
    const std::string layer = FieldOf(
        master.Get<MstWorldLayerRecord>().Get(_setting.QuestResult->WorldLayerId), &MstWorldLayerRecord::LayerName);
    const std::string quest =
        FieldOf(master.Get<MstQuestRecord>().Get(_setting.QuestResult->QuestId), &MstQuestRecord::DisplayName);
    return StringDefine::JoinNames({layer, quest});
}

// ---- the steps

Routine QuestResultInfo::StartTitle()
{
    for (Component* part : std::initializer_list<Component*>{_title, _mission, _playerRank, _itemList})
        UIUtil::SetDisplay(part, false);
    UIUtil::SetDisplay(_flagBg, true);
    _flagBg->SetLayerAndStoryName(PlaceAndName());
    co_yield _flagBg->StartIn();
    UIUtil::SetDisplay(_title, true);
    _flagBg->StartInWorldLayerName();
    co_yield _title->StartIn();
    // Star1 rewards are told together with those for the first clear. The parts below come in only
    // after this step has ended.
    co_yield ShowClearRewards(
        MstMessageTypeEnum::FirstClearReward, {EnumTagType::QuestClear, EnumTagType::StarMission1});
    if (!IsNormal())
        co_return;
    // These three are plain calls, not awaited, so the parts come in together while the routine
    // ends.
    PlayInMission();
    PlayInRank();
    PlayInItem();
}

Routine QuestResultInfo::ShowClearRewards(MstMessageTypeEnum title, std::vector<EnumTagType> tags) const
{
    auto rewards = List<Ref<ItemModel>>::Empty();
    // With no dungeon result the list is empty and no window opens.
    for (const auto& item : Found() ? Found()->Treasures : List<Ref<ItemModel>>())
        if (item && std::ranges::count(tags, item->Tag))
            rewards.push_back(item);
    if (!rewards.empty())
        co_yield ResultItemGet::Show(rewards, ResultItemGet::DispMode::Normal, Message::Get(title));
}

void QuestResultInfo::PlayInMission()
{
    if (!CheckStarMissionEnable())
        return;
    QuestResultMission::MissionData stars;
    const bool isLoose = DungeonResults::IsStarMissionLooseCondition(_setting.QuestResult->WorldLayerId);
    using enum MstDungeonStarEnum;
    // For a rise from Star1 to Star2, Star1 is on and unchanged, Star2 is on and changed, and
    // Star3 stays off.
    for (const auto star : {Star1, Star2, Star3})
        stars.push_back({.OnOff = CheckAchieve(star), .Changed = CheckFirstAchieve(star), .IsLoose = isLoose});
    UIUtil::SetDisplay(_mission, true);
    _mission->PlayStart(stars, {this, &QuestResultInfo::PlayShake});
}

void QuestResultInfo::PlayInRank()
{
    UIUtil::SetDisplay(_playerRank, true);
    _playerRank->PlayIn(Found() ? Found()->Exp : 0, QuestResults::CreatePlayerRankResult(Dungeon()));
}

void QuestResultInfo::PlayInItem()
{
    UIUtil::SetDisplay(_itemList, true);
    // The replacement is shown exactly when PlayInMission has returned without showing the stars.
    UIUtil::SetDisplay(_noStars, !CheckStarMissionEnable());
    _itemList->PlayIn({.UIRoot = _setting.UIRoot, .QuestResult = _setting.QuestResult, .DispTitle = true});
}

Routine QuestResultInfo::WaitMission()
{
    if (!IsNormal())
        co_return;
    // The first test matters: without star missions PlayInMission never started the part, so there
    // is nothing to wait for.
    while (CheckStarMissionEnable() && !_mission->IsFinished())
        co_yield Frame{};
    // Asks for a first achievement, so a repeated three-star clear does not open the window again.
    if (CheckFirstAchieve(MstDungeonStarEnum::Star3))
        co_yield ShowClearRewards(MstMessageTypeEnum::CompleteClearReward, {EnumTagType::StarMission3});
}

Routine QuestResultInfo::WaitRank()
{
    if (!IsNormal())
        co_return;
    co_yield _playerRank->PlayStart();
    // Ten above the info canvas, so that the rank-up lies over the parts shown there.
    co_yield _playerRankUp->PlayIfRisen(Dungeon(), _infoCanvas->Order + 10);
}

Routine QuestResultInfo::WaitItem()
{
    if (!IsNormal())
        co_return;
    // This lasts until the player leaves the list; only then are the three parts hidden together.
    co_yield _itemList->PlayStart();
    for (Component* part : std::initializer_list<Component*>{_mission, _playerRank, _itemList})
        UIUtil::SetDisplay(part, false);
}

Routine QuestResultInfo::StartItem()
{
    // The tags that count as something found. Rewards for clearing or for stars are not among
    // them, so a result with 0 gold and only a QuestClear item skips the list.
    constexpr std::array FoundTags{EnumTagType::AddTreasure, EnumTagType::AddEnemyDrop, EnumTagType::AddEnemyGain,
        EnumTagType::AddDungeonPickedItem, EnumTagType::AutoDismantleAddItem, EnumTagType::AddBattleReward};
    const auto items = _setting.QuestResult->GetItemModels();
    const bool isAnything = std::ranges::any_of(
        items, [&FoundTags](const auto& item) { return std::ranges::count(FoundTags, item->Tag) > 0; });
    if (_setting.QuestResult->GetAddGoldNum() < 1 && !isAnything)
        co_return;
    PlayInItem();
    co_yield _itemList->PlayStart();
    UIUtil::SetDisplay(_itemList, false);
}

Routine QuestResultInfo::StartWorldLayerBondUp()
{
    // This refers into _setting, so SetSetting must not be called while the title is still going
    // out.
    const auto& result = _setting.QuestResult;
    // The null test is needed beside the other one, which answers true for a missing result.
    if (!result || !CheckWorldLayerBondResult())
        co_return;
    co_yield _title->StartOut();
    UIUtil::SetDisplay(_bgTop, false);
    const auto bondUp = Instantiate<ResultWorldLayerBondUp>(_resultBondUp, _nullBondResult);
    // Sorted one above the info canvas. Where the dungeon or its result is missing, the view gets
    // 0, null or an empty list in their place.
    bondUp->StartResult({.IsQuestResult = true,
        .CanvasSortOrder = _infoCanvas->Order + 1,
        .WorldLayerId = result->WorldLayerId,
        .DungeonId = Dungeon() ? Dungeon()->DungeonId : 0,
        .TotalBondPoint = result->WorldLayerTotalBondPoint,
        .UsedStyleIds = result->UsedStyleIds,
        .BattleBondupCharaIds = result->BattleBondupCharaIds,
        .BondResult = Found() ? Found()->BondResult : nullptr,
        .UnlockDramaSceneIds = Found() ? Found()->TotalUnlockDramaSceneIds : List<int64_t>()});
    co_yield bondUp->WaitFinish();
}

} // namespace App
