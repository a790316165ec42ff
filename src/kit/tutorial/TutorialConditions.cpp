/*
 * Decides which tutorial a screen should play now. FindNeeded goes through the records of a scene
 * type in order of priority; a record must first pass IsEnable, and then one of its condition
 * rows, if it has some, must hold in IsMet. IsEnable rules out what has been played, what belongs
 * to a finished prologue, what an achieved quest has ended and what has nothing to show. No answer
 * is kept: each is read afresh from the master records, the user's data and AppPrefs, so it can
 * change between two calls.
 */
#include "kit/tutorial/TutorialConditions.hpp"

#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/ability/MstAbilityPanelSetRecordExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/camp/Camps.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/map/Destinies.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "records/master/ability_panel.hpp"
#include "records/master/common.hpp"
#include "records/master/tutorial.hpp"
#include "records/user/gear.hpp"
#include "storage/AppPrefs.hpp"

namespace App
{

using Type = MstTutorialTypeEnum;
using Layer = CalcBookmark::CalcResult;

namespace
{

constexpr int32_t ShownPanelLevel = 3; // to which the lesson raises a panel
constexpr int SameWeapons = 3; // that are worth choosing together

bool IsPlayed(Type type)
{
    const auto played = AppPrefs::GetPlayedTutorials();
    return std::ranges::find(played, type) != played.end();
}

// Whoever has never raised a panel learns it once there are points for the one that the lesson is about.
bool CanEditAbilityPanel(const MstTutorialParamRecord& tutorial)
{
    const auto& master = Master();
    const auto panel = Hub<AbilityPanels>()
                           ->GetAbilityPanelList(tutorial.StyleId, false)
                           .GetPanelData(tutorial.StyleId, tutorial.PlayerRarityId, tutorial.AbilityPanelId);
    const auto data = panel ? panel->Panel : nullptr;
    // The panel may be missing from the list and its data from the panel; null is handed on, and
    // without a row the answer is no.
    const auto row = data ? GetAbilityPanelSetRecord(master, data) : nullptr;
    // The price is asked for from level 0, which fits because the user has no panel at all yet:
    // the points left must cover the whole way from 0 to 3.
    return row && Hub()->User().AbilityPanels.empty()
        && AbilityPanelUtil::GetRemainPoint(tutorial.StyleId) >= GetNeedPoint(*row, master, 0, ShownPanelLevel);
}

bool IsAnyLayer(bool (*isMeant)(const Layer& layer))
{
    return std::ranges::any_of(Hub()->User().WorldLayers,
        [isMeant](const auto& layer)
        {
            // A layer without a result counts as one that doesn't fit.
            const auto result = Hub<Destinies>()->CalcBookmarkCheck(layer->WorldLayerId);
            return result && isMeant(*result);
        });
}

bool CanChangeDestiny(const Layer& layer)
{
    return layer.ChangeDestinyStatus == Layer::ChangeDestinyStatusEnum::Changeable;
}

bool CanOpenSin(const Layer& layer)
{
    return layer.Another == Layer::MapStatusEnum::Clear && layer.Sin == Layer::MapStatusEnum::Lock
        && layer.UseBookmarkStatus == Layer::UseBookmarkStatusEnum::Usable;
}

// The first bookmark of that layer can open its other story.
bool CanRedoDestiny(int64_t worldLayerId)
{
    const auto& layers = Hub()->User().WorldLayers;
    const auto layer = std::ranges::find(layers, worldLayerId, [](const auto& held) { return held->WorldLayerId; });
    // An unknown layer leaves result null. The test of result has to stay first below, as it keeps
    // the end of the list from being dereferenced.
    const auto result = layer == layers.end() ? nullptr : Hub<Destinies>()->CalcBookmarkCheck(worldLayerId);
    return result && (*layer)->UseBookmarkCnt < 1 && result->Origin == Layer::MapStatusEnum::Clear
        && result->Another == Layer::MapStatusEnum::Lock
        && result->UseBookmarkStatus == Layer::UseBookmarkStatusEnum::Usable;
}

bool HasNewWeapon(int64_t weaponId)
{
    // One untouched copy is enough, whatever has been done to others of the same weapon.
    return std::ranges::any_of(Hub()->User().Weapons, [weaponId](const auto& weapon)
        { return weapon->WeaponId == weaponId && weapon->UpgradeCnt < 1 && weapon->LimitBreakCnt < 1; });
}

bool HasSameWeapons()
{
    std::map<int64_t, int> counts;
    // Ids below 1 are skipped before they are counted. The search stops at the weapon that fills
    // the number: ids 5, 7, 5, 5 count up to 1, 1, 2, 3, and the fourth gives the yes.
    return std::ranges::any_of(Hub()->User().Weapons,
        [&counts](const auto& weapon) { return weapon->WeaponId > 0 && ++counts[weapon->WeaponId] >= SameWeapons; });
}

bool HasProtectingSpirit()
{
    return std::ranges::any_of(
        Hub()->User().Spirits, [](const auto& spirit) { return spirit->Lv >= GetProtectionLevel(spirit, Master()); });
}

// What only some tutorials ask for.
bool HasSomethingToShow(const MstTutorialParamRecord& tutorial)
{
    // Two of these lessons build on an earlier one and wait until AppPrefs has that one as played.
    // A type without a case here has nothing more to ask for.
    switch (tutorial.TutorialType)
    {
    case Type::AbilityPanelEdit:
    case Type::QuestClearGoAbilityPanel: return CanEditAbilityPanel(tutorial);
    case Type::CampBeforeDramaFirstVarnel:
        return Hub()->User().Camp && Hub<Camps>()->IsForceCamp(Hub()->User().Camp->WorldLayerId);
    case Type::VarnelDestinyRedo: return CanRedoDestiny(tutorial.WorldLayerId);
    case Type::BookmarkDestinyChange: return IsAnyLayer(&CanChangeDestiny);
    case Type::BookmarkOpenSIN: return IsAnyLayer(&CanOpenSin);
    case Type::QuestClearUpgradeWeapon: return HasNewWeapon(tutorial.WeaponId);
    case Type::WeaponLimitBreakSelectMulti: return IsPlayed(Type::WeaponLimitBreakIntroduction) && HasSameWeapons();
    case Type::PartyEditSpiritProtection: return IsPlayed(Type::QuestClearEquipWeapon) && HasProtectingSpirit();
    case Type::HomeGoWorldQuestIntroduction:
        return !Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::PlayWorldQuest);
    default: return true;
    }
}

bool IsMet(const MstTutorialConditionRecord& condition, int64_t playQuestId, int64_t clearCount)
{
    const auto quests = Hub<QuestEntry>();
    // A row can hold in two ways, and one is enough: the quest played is the one it names, with
    // exactly clearCount clears, or its playable quest is open and not yet achieved. A row that
    // names neither holds as well. If it names only playing quest 12 and quest 15 is played, the
    // first test fails, and so does PlayingQuestId < 1.
    if (condition.PlayingQuestId > 0 && condition.PlayingQuestId == playQuestId
        && quests->GetQuestClearCount(playQuestId) == clearCount)
        return true;
    if (condition.PlayableQuestId < 1)
        return condition.PlayingQuestId < 1;
    return Hub<StoryMaps>()->IsPlayable(condition.PlayableQuestId)
        && !quests->IsAchieveQuest(condition.PlayableQuestId);
}

// These speak of a quest that has just been cleared for the first time, all others of one that never was.
bool IsAfterQuest(MstTutorialSceneTypeEnum sceneType)
{
    return sceneType == MstTutorialSceneTypeEnum::CampBeforeDrama
        || sceneType == MstTutorialSceneTypeEnum::CampAfterDrama || sceneType == MstTutorialSceneTypeEnum::QuestClear;
}

} // namespace

bool TutorialConditions::IsEnable(MstTutorialTypeEnum type)
{
    const auto& master = Master();
    const auto tutorial = IsValid(type) ? GetRecord(master.Get<MstTutorialParamRecord>(), type) : nullptr;
    // A tutorial with the prologue flag can't play once the prologue is finished.
    if (!tutorial || (tutorial->PrologueFlag > 0 && IsPrologueFinish(&Hub()->User())))
        return false;
    // Those of InfoDisplay may be shown again, so having been played doesn't rule them out.
    if (tutorial->SceneType != MstTutorialSceneTypeEnum::InfoDisplay && IsPlayed(type))
        return false;
    const auto endQuestIds = GetEndQuestIds(tutorial, master);
    // A single achieved quest ends the tutorial; with an empty list no quest can.
    return std::ranges::none_of(endQuestIds, [](int64_t id) { return Hub<QuestEntry>()->IsAchieveQuest(id); })
        && HasSomethingToShow(*tutorial);
}

MstTutorialTypeEnum TutorialConditions::FindNeeded(MstTutorialSceneTypeEnum sceneType, int64_t playQuestId)
{
    if (sceneType == MstTutorialSceneTypeEnum::Code || sceneType == MstTutorialSceneTypeEnum::InfoDisplay)
        return Type::Invalid; // these are asked for by their type
    const auto& master = Master();
    for (const auto& tutorial : GetPrioritySortRecords(master.Get<MstTutorialParamRecord>(), sceneType))
    {
        if (!IsEnable(tutorial->TutorialType))
            continue;
        const auto conditions = GetConditionRecords(tutorial, master);
        // Without rows it is due at once. IsAfterQuest goes in as a number: true asks for 1 clear
        // and false for 0, so a quest cleared for the second time no longer matches.
        if (conditions.empty()
            || std::ranges::any_of(conditions,
                [&](const auto& condition) { return IsMet(*condition, playQuestId, IsAfterQuest(sceneType)); }))
            return tutorial->TutorialType;
    }
    return Type::Invalid;
}

} // namespace App
