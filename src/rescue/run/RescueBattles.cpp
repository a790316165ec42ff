/*
 * Makes the party ready for a floor and its fights: who is in it, with what health, and which
 * abilities each side gets. CreateClientPartyData settles the members in _dungeonInfo.PartyData,
 * and SetCharaStatus lays the challenge's saved values over them. CreateBattleBasicData takes the
 * base's battle and adds to it from proofs, favoured styles and found items. The items come from
 * _tmpDungeonItems, which treasures fill and event battles use up, so UpdateBattleEndWait
 * refreshes their button afterwards.
 */
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/common/Find.hpp"
#include "dungeon/core/FieldRescue.hpp"
#include "dungeon/Dungeon.hpp"
#include "hub/event/EventBattle.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/HubHooks.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/quest/PlayingQuest.hpp"
#include "hub/quest/QuestTotals.hpp"
#include "records/master/ability.hpp"
#include "records/master/map.hpp"
#include "records/master/rescue.hpp"
#include "rescue/run/DungeonSystemRescue.hpp"

#include <algorithm>

namespace App
{

using EffectType = BattleRescueData::RescueEffectType;

namespace
{

// A proof's strength is its summed percentage, while the list of effects shows how many there are.
// Proofs with no row or no ability are left out of both.
void AddProofs(BattleBasicData& battle)
{
    for (const auto& item : Hub<RescueEvents>()->GetCurrentRescueItemList())
    {
        const auto row = Master().Get<MstRescueItemRecord>().Get(item->RescueItemId);
        if (!row || row->TargetAbility < 1)
            continue;
        battle.AddAbility(row->TargetAbility, item->PercentSum, ActorGroup::Player, 0, false, 0);
        battle.BattleRescueData->AddRescueEffect(EffectType::Proof, row->Title, item->Count);
    }
}

// Once for each coat that the event favours, however many wear it.
void AddStyleBonuses(BattleBasicData& battle, int64_t rescueId)
{
    std::vector<int64_t> styleIds;
    const auto rows = Master().Get<MstRescueStyleBonusRecord>().Each(rescueId);
    for (const auto& [position, unit] : battle.PartyData->Units)
    {
        // Empty places, units without a style and substitutes all become 0, which the test below
        // turns away.
        const int64_t styleId = unit && unit->Style && !IsSub(position) ? unit->Style->StyleId : 0;
        const auto row = std::find_if(rows.begin(), rows.end(),
            [styleId](const MstRescueStyleBonusRecord& bonus) { return bonus.StyleId == styleId; });
        // Styles 7, 7 and 9 with bonuses for 7 and 9 give two bonuses: the second 7 is already in
        // styleIds.
        if (styleId < 1 || row == rows.end() || std::ranges::find(styleIds, styleId) != styleIds.end())
            continue;
        styleIds.push_back(styleId);
        AddBonusAbilities<MstRescueStyleBonusSettingRecord>(battle, (*row).BonusSettingId, styleId);
    }
}

// Each kind is as strong as there are things of it, and one of them is used up.
void UseDungeonItems(BattleBasicData& battle, DungeonItemStock& items)
{
    // The stock is changed in place. Three of a kind give an ability of strength 3 and leave two,
    // so the next event battle gets strength 2. At 0 the entry stays in the list and is passed
    // over until another is found.
    for (auto& [item, count] : items)
    {
        const auto row = FindBy(Master().Get<MstDungeonItemParamRecord>(), &MstDungeonItemParamRecord::ItemId, item);
        if (count < 1 || !row || row->AbilityId < 1)
            continue;
        using enum MstDungeonItemTargetEnum;
        if (row->ItemTarget == Player || row->ItemTarget == Both)
            battle.AddAbility(row->AbilityId, count, ActorGroup::Player, 0, false, 0);
        // An item whose target is Invalid works on the enemies, as one for Enemy does; Both adds
        // the ability to each side.
        if (row->ItemTarget == Invalid || row->ItemTarget == Enemy || row->ItemTarget == Both)
            battle.AddAbility(row->AbilityId, count, ActorGroup::Enemy, 0, false, 0);
        battle.BattleRescueData->AddRescueEffect(EffectType::Treasure, row->DisplayName, 1);
        --count;
    }
}

} // namespace

// ---- the party

void DungeonSystemRescue::CreateClientPartyData(bool)
{
    const auto events = Hub<RescueEvents>();
    // The flag is used up here, so the challenge's party is taken over once. If there is none, the
    // party that was there stays.
    if (std::exchange(_dungeonInfo.IsInheritParty, false))
        if (const auto party = events->CreateChallengeParty())
            _dungeonInfo.PartyData = party;
    // Bound only now, because the lines above may have put another party in its place.
    ClientPartyData& party = *_dungeonInfo.PartyData;
    // A guest joins only if the extra place is free. One without saved status starts at full
    // health.
    if (!party.GetExtraUnit())
        if (const auto guest = events->CreateRentalUnit())
        {
            if (!events->GetRentalStatusData())
                guest->Status->Hp = PlayingQuest::CalcMaxHp(*guest);
            party.Units[MstPartyUnitPositionEnum::Extra] = guest;
        }
    // The base's version is named outright, so the values carried from the challenge are not laid
    // over the party here; that is left to this class's own SetCharaStatus.
    DungeonSystem::SetCharaStatus(party, false);
}

void DungeonSystemRescue::SetCharaStatus(ClientPartyData& partyData, bool)
{
    const auto challenge = Hub<RescueEvents>()->GetRescueChallengeInfo();
    const auto carried = challenge ? challenge->RescueCharaStatusDatas : List<Ref<CharaStatusData>>();
    for (const auto& [position, unit] : partyData.Units)
    {
        if (!unit || !unit->Status)
            continue;
        CharaStatusData& status = *unit->Status;
        const int64_t maxHp = PlayingQuest::CalcMaxHp(*unit);
        // With nothing carried over everybody starts at full health. Once there are saved values,
        // a unit that isn't among them keeps the status it has.
        if (carried.empty())
            status.Hp = maxHp;
        const auto same = std::ranges::find_if(carried,
            [&status](const auto& one)
            {
                // All three must agree, since a guest could be the same character in the same
                // style as one of the player's own.
                return one->UserId == status.UserId && one->CharaId == status.CharaId && one->StyleId == status.StyleId;
            });
        if (same == carried.end())
            continue;
        // A unit saved with 1200 whose maximum is now 1000 gets 1000; one saved with 300 keeps
        // 300.
        status.Hp = std::min((*same)->Hp, maxHp);
        status.OverDrivePoint = (*same)->OverDrivePoint;
        status.MaxHpPenalty = (*same)->MaxHpPenalty;
        status.MaxHpPenaltyRatio = (*same)->MaxHpPenaltyRatio;
    }
    DungeonSystem::SetCharaStatus(partyData, false);
}

void DungeonSystemRescue::SetBattlePower()
{
    const auto might = GetPartyEditQuestInfo().CreateMightSetting();
    // Kept as a copy of its own, or as nothing when the quest has no setting. It has to be in
    // place before the might is worked out from it below.
    _mightSetting = might ? MakeRef<MightSetting>(*might) : nullptr;
    Hub<QuestTotals>()->DungeonTotals().BattlePower =
        ClientParties::GetClientPartyMight(_dungeonInfo.PartyData, _mightSetting.get(), false).Might;
}

// ---- a fight

Ref<BattleBasicData> DungeonSystemRescue::CreateBattleBasicData(const EventRT_Battle& ev)
{
    const MasterdataAccessor& master = Master();
    const auto layer = master.Get<MstRescueLayerRecord>().Get(_dungeonInfo.RescueLayer);
    const auto rescue = layer ? master.Get<MstRescueRecord>().Get(layer->RescueId) : nullptr;
    // Set ahead of the base call, so that the layer is already there when the base builds the
    // battle.
    _dungeonInfo.WorldLayerId = FieldOf(rescue, &MstRescueRecord::EventLayer);
    const auto battle = DungeonSystem::CreateBattleBasicData(ev);
    // These undo what the base may have filled in, so they must come after it.
    battle->RetreatInfo.reset();
    battle->MightSetting.reset();
    battle->UseBossDefeatProduction = false;
    // Has to exist before AddProofs and UseDungeonItems, which both write their effects into it.
    battle->BattleRescueData.emplace();
    battle->InvalidLevelCorrect = true;
    AddProofs(*battle);
    // Without a layer there is no event to take bonuses from, but proofs and found items still
    // count.
    if (layer)
    {
        battle->EventType = MstEventTypeEnum::Rescue;
        if (const auto sns = HubHooks::CreateSnsQuestData(GetPartyEditQuestInfo()))
            battle->SnsQuestData = *sns;
        AddStyleBonuses(*battle, layer->RescueId);
    }
    // Other fights leave the stock alone, so what was found is kept for the next event battle.
    if (ev.IsEventBattle())
        UseDungeonItems(*battle, _tmpDungeonItems);
    return battle;
}

Routine DungeonSystemRescue::UpdateBattleStartWait(Ref<EventRT_Battle> ev, bool isRetry)
{
    // Lists that are still open over the field are closed before the fight comes up.
    CloseDetails();
    return DungeonSystem::UpdateBattleStartWait(std::move(ev), isRetry);
}

Routine DungeonSystemRescue::UpdateBattleEndWait()
{
    // The same condition as for using items up: after other fights the stock hasn't changed.
    if (_dungeonInfo.BattleInfo.IsEventBattle())
        Dungeon<FieldRescue>()->UpdateRescueDungeonItemButton(_tmpDungeonItems);
    return DungeonSystem::UpdateBattleEndWait();
}

} // namespace App
