/*
 * Keeps the crew of the run in step with edits, with a guest and with the figures on the field,
 * and adds up what it has found. An edit is stored by SetEditedParty and merged by
 * SwapClientPartyData; UpdateActorModel then fits the figures to the new order. After a story,
 * NoticeStoryGains raises flags that ShowGainedBond and FindFood use up later, so that a gain can
 * be shown once the field is ready for it.
 */
#include "dungeon/run/RunParty.hpp"

#include "audio/AudioManager.hpp"
#include "core/util/CommonUtil.hpp"
#include "data/rules/chara/CalcBond.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/user/Clone.hpp"
#include "data/user/DungeonExploringExtensions.hpp"
#include "dungeon/core/FieldMenus.hpp"
#include "dungeon/core/FieldRun.hpp"
#include "dungeon/core/FieldSpawning.hpp"
#include "dungeon/core/FieldViews.hpp"
#include "dungeon/Dungeon.hpp"
#include "dungeon/figures/DungeonActorFollowCtrl.hpp"
#include "dungeon/figures/DungeonPartyUnitActor.hpp"
#include "dungeon/figures/DungeonPlayerActor.hpp"
#include "dungeon/hud/DungeonActionList.hpp"
#include "dungeon/hud/DungeonInventoryInfo.hpp"
#include "hub/dungeon/DungeonRewards.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/quest.hpp"

#include <algorithm>
#include <deque>

namespace App
{

using Position = MstPartyUnitPositionEnum;
using DisplayFlag = IDungeonSystem::DisplayFlag;

const ClientPartySupportItem* RunParty::GetClientPartySupportItem() const
{
    // Points into the party data and is not owned by the caller; null when there is no party.
    return _dungeonInfo.PartyData ? &_dungeonInfo.PartyData->SupportItem : nullptr;
}

void RunParty::SetCharaStatus(ClientPartyData& partyData, bool recovery)
{
    // Clones are handed over, so later changes to the live statuses don't reach the stored ones.
    // Units without a status are left out.
    List<Ref<CharaStatusData>> statuses = List<Ref<CharaStatusData>>::Empty();
    for (const auto& [position, unit] : partyData.Units)
        if (unit && unit->Status)
        {
            if (recovery)
                unit->Status->Hp = PlayingQuest::CalcMaxHp(*unit);
            statuses.push_back(Clone(unit->Status));
        }
    Hub<PlayingQuest>()->SetDungeonExploringCharaStatusDatas(std::move(statuses));
}

// ---- who belongs to it

void RunParty::CreateClientPartyData(bool restart)
{
    ClientPartyData& party = *_dungeonInfo.PartyData;
    // The old guest goes first. Otherwise it would stay when the map has been cleared or AddGuest
    // finds nobody to add.
    party.Units.erase(Position::Extra);
    if (!Hub<StoryMaps>()->IsClearMapByQuestId(_dungeonInfo.QuestId))
        AddGuest(party);
    // On a restart the stored statuses are left alone.
    if (!restart)
        SetCharaStatus(party, false);
}

void RunParty::AddGuest(ClientPartyData& party) const
{
    const auto dungeon = Master().Get<MstDungeonRecord>().Get(_dungeonInfo.DungeonId);
    // The dungeon's own guest is the starting point. A Leave override cancels it, and the first
    // valid Join override replaces whatever is left. With 12 from the dungeon, Leave gives 0 and
    // no guest, while a Join with record 30 gives 30 even if Leave applied too.
    int64_t editId = dungeon ? dungeon->NpcPartyEditId : 0;
    const DungeonExploringData* run = Hub<PlayingQuest>()->DungeonExploring.get();
    const auto own = GetOverridePartyEdit(run, editId);
    if (own && own->EditType == MstPartyEditTypeEnum::Leave)
        editId = 0;
    const auto joins = [](const auto& edit)
    { return edit && edit->EditType == MstPartyEditTypeEnum::Join && edit->MstPartyEditRecordId > 0; };
    if (const auto joined = std::ranges::find_if(run->OverridePartyEdits, joins);
        joined != run->OverridePartyEdits.end())
        editId = (*joined)->MstPartyEditRecordId;
    if (editId <= 0)
        return;
    const auto quest = Master().Get<MstQuestRecord>().Get(_dungeonInfo.QuestId);
    const auto guest = Hub<ClientParties>()->CreateNpcClientPartyUnitData(editId, quest, party.MainSpirit);
    // A character whom the owner already has in the crew does not join a second time as a guest.
    if (!guest.Unit || party.ExistOwnerChara(guest.Unit->Chara->CharaId))
        return;
    // A new status starts at full health; a guest with an existing status keeps its Hp.
    if (guest.IsNewStatus)
        guest.Unit->Status->Hp = PlayingQuest::CalcMaxHp(*guest.Unit);
    party.Units[Position::Extra] = guest.Unit;
}

void RunParty::SetBattlePower()
{
    const auto quest = Master().Get<MstQuestRecord>().Get(_dungeonInfo.QuestId);
    SetBattlePower({.EventType = MstEventTypeEnum::Normal, .QuestRecord = quest});
}

void RunParty::SetBattlePower(const PartyEditQuestInfo& questInfo)
{
    const auto might = questInfo.CreateMightSetting();
    // The setting is kept as a member and may be null when the quest info yields none.
    _mightSetting = might ? MakeRef<MightSetting>(*might) : nullptr;
    Hub<QuestTotals>()->DungeonTotals().BattlePower =
        ClientParties::GetClientPartyMight(_dungeonInfo.PartyData.get(), _mightSetting.get(), false).Might;
}

// ---- a party that was changed on the way

void RunParty::SetEditedParty(Ref<PartyData> partyData, Ref<ClientPartyData> clientPartyData)
{
    // Null means no change here, so an edit stored earlier is not wiped.
    if (partyData)
        _editPartyData = std::move(partyData);
    if (clientPartyData)
        _editClientPartyData = std::move(clientPartyData);
}

bool RunParty::SwapClientPartyData()
{
    ClientPartyData& party = *_dungeonInfo.PartyData;
    UpdateClientPartyDataOrder(_editPartyData.get(), party);
    UpdateClientPartyDataHp(_editClientPartyData.get(), party);
    // Dropped after use, so that a later swap can't put outdated Hp back.
    _editClientPartyData = nullptr;
    return ClientParties::SwapClientPartyData(party);
}

void RunParty::UpdateClientPartyDataOrder(const PartyData* edited, ClientPartyData& party)
{
    if (!edited)
        return;
    // Rebuilds the order from the edit but keeps the crew's own unit objects. A at 1 and B at 2,
    // edited to B at 1 and A at 2, gives the same two objects with their places exchanged. A unit
    // missing from the edit drops out, and an edited character not in the crew is skipped.
    std::map<Position, Ref<ClientPartyUnitData>> units;
    for (const auto& place : edited->Units)
        for (const auto& [position, unit] : party.Units)
            if (place && unit && place->PositionIdx != Position::Extra && position != Position::Extra
                && unit->Chara->CharaId == place->CharaId)
            {
                units.try_emplace(place->PositionIdx, unit);
                break;
            }
    // The guest was left out of the matching above and is carried over unchanged, whatever the
    // edit says about its place.
    if (const auto guest = party.GetExtraUnit())
        units[Position::Extra] = guest;
    party.Units = std::move(units);
    party.CorrectPosition();
}

void RunParty::UpdateClientPartyDataHp(const ClientPartyData* edited, ClientPartyData& party)
{
    if (!edited)
        return;
    // A unit is matched by character and by user, because the same character may belong to
    // different users. Hp and the two penalties are copied; nothing else in the unit changes.
    for (const auto& [editedPosition, source] : edited->Units)
        for (const auto& [position, unit] : party.Units)
            if (source && unit && source->Status && unit->Status && unit->Chara->CharaId == source->Chara->CharaId
                && unit->UserId == source->UserId)
            {
                unit->Status->Hp = source->Status->Hp;
                unit->Status->MaxHpPenalty = source->Status->MaxHpPenalty;
                unit->Status->MaxHpPenaltyRatio = source->Status->MaxHpPenaltyRatio;
                break;
            }
}

// Whoever stands, in their order: the first one leads.
Routine RunParty::UpdateActorModel()
{
    const auto field = Dungeon<FieldSpawning>();
    Dungeon<FieldRun>()->SetDisplay(DisplayFlag::All, true);
    // Figures already on the field are lined up to be used again, in the order of the entity list.
    std::deque<Ref<DungeonActorEntity>> followers;
    for (const auto& entity : field->ActorEntityList.Entitys())
        if (entity->GetPartyUnitActor())
            followers.push_back(entity);
    int32_t index = 0;
    const auto placeOf = [](const DungeonCharaActor* actor)
    { return FieldSpawning::Place{actor->GetTransform()->Position(), actor->GetTransform()->Rotation()}; };
    const auto leader = FieldSpawning::FindLeader(*_dungeonInfo.PartyData);
    // The leader takes over the player's actor where it stands, so it needs no follower from the
    // queue.
    if (leader)
        field->ChangePlayerModel(*leader, field->PlayerActor, placeOf(field->PlayerActor));
    for (const auto& [position, unit] : _dungeonInfo.PartyData->Units)
    {
        if (unit == leader || !FieldSpawning::IsAfoot(unit))
            continue;
        // Units placed after the guest get no visible figure of their own.
        const bool isBehind = position > Position::Extra;
        if (followers.empty())
        {
            if (isBehind)
                continue;
            // No figure is left, so a new one is made and put where the player stands. With two
            // old figures and three visible followers, the old ones take places 0 and 1 and the
            // new one gets 2.
            if (auto* actor = field->SpawnPartyUnit(*unit, _basicRoot->PlayerRoot, _dungeonInfo.Restart, index))
            {
                const auto place = placeOf(field->PlayerActor);
                actor->GetTransform()->SetPosition(place.Position);
                actor->GetTransform()->SetRotation(place.Rotation);
                // Advances after a successful spawn, so a failed one leaves no gap in the line.
                ++index;
            }
            continue;
        }
        const auto follower = followers.front();
        followers.pop_front();
        if (auto* feet = follower->GetController<DungeonActorFollowCtrl>())
            feet->SetFollowTarget(index++, field->PlayerActor);
        // A unit behind still uses up a figure from the queue, but that figure is hidden and keeps
        // its old model.
        if (isBehind)
            follower->GetActor()->SetDisplayModel(false);
        else
            field->ChangePartyUnitModel(*unit, follower->GetPartyUnitActor(), placeOf(follower->GetActor()));
    }
    // Surplus figures are hidden and stay in the entity list, where the next call can pick them up
    // again.
    for (const auto& follower : followers)
        follower->GetActor()->SetDisplayModel(false);
    // The routine ends once the actors are set up, so whoever waits for it doesn't meet half-built
    // figures.
    while (!field->ActorEntityList.IsSetupFinishedAll())
        co_yield Frame();
}

// ---- what it has found on the way

int64_t RunParty::GetGainBondNum() const
{
    int64_t points = 0;
    // An empty result counts as zero points. The exploring data itself must exist.
    for (const auto& result : Hub<PlayingQuest>()->DungeonExploring->BondResults)
        points += result ? CalcBond::GetTotalRealAddPoint(*result) : 0;
    return points;
}

int64_t RunParty::GetFindFoodNum() const
{
    auto scenes = List<int64_t>::Empty();
    // Without story data the list stays empty and is counted as such.
    if (const auto& stories = Hub<PlayingQuest>()->DungeonExploring->DramaResultUnitData)
        for (const auto& story : stories->ReadDramaDatas)
            scenes.push_back(story->DramaSceneId);
    return GetFoodDropDramaSceneNum(Master(), scenes);
}

void RunParty::NoticeStoryGains(int64_t dramaSceneId, int64_t gainBondBefore)
{
    const auto menus = Dungeon<FieldMenus>();
    // The caller has to take the earlier total before the story runs. With 120 before and 150 now
    // the bond is flagged; with equal totals a flag from an earlier story is left standing.
    if (GetGainBondNum() > gainBondBefore)
    {
        _gainBond = true;
        menus->UpdateInventoryBond();
    }
    if (IsFoodDropDramaSceneId(Master(), dramaSceneId))
        _findFood = true;
}

void RunParty::ShowGainedBond()
{
    auto* inventory = Dungeon<FieldMenus>()->GetInventoryInfo();
    const auto player = Dungeon<FieldSpawning>()->PlayerActor;
    // The exchange comes first, so the flag is used up even when the inventory or the player is
    // missing and nothing is shown.
    if (std::exchange(_gainBond, false) && inventory && player)
        inventory->StartBondGet(
            Dungeon<FieldViews>()->WorldToScreenPointFromMainCamera(player->GetTransform()->Position()));
}

RetreatInfo RunParty::GetHeldThings() const
{
    return {.DungeonRewardInfo = Hub<DungeonRewards>()->CalcDungeonHoldRewardInfo(),
        .PicItemModels = Hub<PlayingQuest>()->DungeonExploring->PickedItemModels,
        .BondNum = GetGainBondNum(),
        .FoodNum = GetFindFoodNum()};
}

Routine RunParty::FindFood()
{
    if (!_findFood)
        co_return;
    const auto menus = Dungeon<FieldMenus>();
    menus->ChangeUISubMode(FieldMenus::UISubMode::FindFood);
    // Remembered so that the end of the routine restores the buttons to what they were and doesn't
    // enable ones that were off before.
    const bool isEnabled = menus->GetActionList() && menus->GetActionList()->GetButtonEnable();
    menus->SetActionListButtonEnable(false);
    Dungeon<FieldRun>()->SetDisplay(DisplayFlag::UI, false);
    // Clears a cut-in left from an earlier run of this routine before the handle is used again.
    CommonUtil::SafeDestroy(_foodFindCutin);
    if (const auto cutin = menus->GetFindFoodCutin())
    {
        co_yield Seconds{0.2f};
        AudioManager::PlaySe(SeMap::BundleCue::Se_FoodGet);
        _foodFindCutin = Instantiate(cutin, _basicRoot->CutInRoot);
        const auto player = _foodFindCutin->GetInChildren<ClipPlayer>();
        // Holds the routine until the clip has finished. A cut-in without a clip player is not
        // waited for.
        while (player && !player->IsFinished("Default"))
            co_yield Frame();
    }
    if (auto* inventory = menus->GetInventoryInfo())
        inventory->StartFoodGet();
    menus->UpdateInventoryFood(); // a fight behind the story has counted it already
    CommonUtil::SafeDestroy(_foodFindCutin);
    // Lowered at the end, so the next call returns at once unless another story has found food.
    _findFood = false;
    menus->ResetUISubMode();
    menus->SetActionListButtonEnable(isEnabled);
}

} // namespace App
