/*
 * Lists the quests that drop a given weapon and can be played now, and lets the player pick one to
 * travel to. Show opens the dialog and waits; Initialize collects the quests and fills the rows. A
 * tap on a row's button runs the callback made in Show, which stores the way and closes the
 * dialog, so that Show can return it.
 */
#include "gear/information/WeaponInfoDropDungeonDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/dungeon/DropSearch.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/map/StoryMaps.hpp"
#include "kit/DungeonSelectMapTemporaryData.hpp"
#include "records/master/common.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(DropDungeonListItem)
HOVRA_COMPONENT(WeaponInfoDropDungeonDialogContent)

namespace
{

std::optional<Way> GetWayTo(int64_t questId) // none: it stands on no map
{
    const auto& master = Master();
    const auto quest = master.Get<MstQuestRecord>().Get(questId);
    const auto [map, place] = GetMapMasterRecord(quest, master);
    // Both are needed, since the way names a map and a place on it.
    if (!map || !place)
        return {};
    return DungeonSelectMapTemporaryData{.InitMapId = map->Id,
        .InitPlaceId = place->Id,
        .InitDifficulty = quest->QuestDifficultyType,
        .OpenQuestDetail = true};
}

// Only the towns where a weapon is stronger have it.
List<int64_t> GetDropQuests(int64_t weaponId, const MasterdataAccessor& master)
{
    auto quests = List<int64_t>::Empty();
    const auto weapon = master.Get<MstWeaponRecord>().Get(weaponId);
    // Walks from the weapon's place bonus through layers, maps and places to their quests. Places
    // can share a quest, so the cheap search for its id comes first: a quest met twice is listed
    // once and its rewards aren't searched again after it was added.
    for (const auto& layer : GetWorldLayerRecords(GetPlaceBonusRecord(weapon, master), master))
        for (const auto& map : GetMapRecords(layer, master))
            for (const auto& place : GetMapPlace(master.Get<MstMapPlaceRecord>(), map->Id))
                for (const auto& quest : GetQuest(master, place->QuestSetId))
                    if (std::ranges::find(quests, quest->Id) == quests.end()
                        && DropSearch::GetDropReward(quest->Id).IsContainId(MstItemTypeEnum::Weapon, weaponId))
                        quests.push_back(quest->Id);
    return quests;
}

} // namespace

void DropDungeonListItem::WhenCreated()
{
    // The id is read at the tap, so one listener serves whatever quest the row shows by then.
    UIUtil::AddListener(_goButton, {this, [this] { OnGoMap(_questId); }});
}

void DropDungeonListItem::Initialize(int64_t questId)
{
    const auto& master = Master();
    _questId = questId;
    const auto quest = master.Get<MstQuestRecord>().Get(questId);
    const auto [map, place] = GetMapMasterRecord(quest, master);
    UIUtil::SetText(_titleText, map ? GetLayerPlaceName(map) : "");
    UIUtil::SetText(_placeName, place ? quest->DisplayName : Text::Empty());
    UIUtil::SetText(_apValue, quest ? std::to_string(quest->UseStamina) : "");
    UIUtil::SetText(_difficulty, quest ? GetDifficultyDisplayName(quest->QuestDifficultyType) : "");
    // Without a callback the button can't be pressed, so OnGoMap has to be set before Initialize.
    UIUtil::SetButtonInteractable(_goButton, bool(OnGoMap));
}

Reply<std::optional<Way>> WeaponInfoDropDungeonDialogContent::Show(int64_t weaponId, bool canGo)
{
    // Shared with the callback below, and still empty if the dialog is closed without a choice.
    const Answer<std::optional<Way>> way;
    const auto setting = MakeRef<Dialog::Setting>(
        GetDisplayName(Master().Get<MstWeaponRecord>(), weaponId), "gear/WeaponInfoDropDungeonDialogContent");
    Callback<void(int64_t)> go;
    if (canGo)
        go = {Always, [way](int64_t questId)
            {
                // A quest that stands on no map gives no way, and the dialog stays open. Otherwise
                // this dialog is the top one, and closing it lets Show go on.
                if ((*way = GetWayTo(questId)))
                    DialogManager::GetDialog(DialogManager::GetTopDialogId())->ForceClose();
            }};
    setting->InitializeContent<WeaponInfoDropDungeonDialogContent>(weaponId, go);
    co_yield DialogManager::OpenModal(setting);
    co_return *way;
}

void WeaponInfoDropDungeonDialogContent::Initialize(
    int64_t weaponId, const Callback<void(int64_t questId)>& onTapGoQuest)
{
    auto quests = GetDropQuests(weaponId, Master());
    // Quests that can't be played yet are dropped before the check for emptiness, so the empty
    // note covers them too.
    std::erase_if(quests, [](int64_t quest) { return !Hub<StoryMaps>()->IsPlayable(quest); });
    UIUtil::SetDisplay(_empty, quests.empty());
    _itemList.Show(_row, _contentRoot, quests,
        [&onTapGoQuest](auto* row, int64_t quest)
        {
            // Comes before Initialize, which reads it to enable the button.
            row->OnGoMap = onTapGoQuest;
            row->Initialize(quest);
        });
}

} // namespace App
