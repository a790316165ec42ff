#pragma once
#include "core/App.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/panel/CalcAbilityPanelCondition.hpp"
#include "records/user/chara.hpp"

#include <map>

namespace App
{

// A panel on the board of a style, with what the player may do there.
struct ClientAbilityPanelData
{
    Ref<AbilityPanelData> Panel; // a copy; with 0 points where the player has spent none
    bool IsUnlock = false; // takes points, or has a level already
    bool UnlockChanged = false; // locked until the player's last change
    CalcAbilityPanelCondition::EnumPanelNgReason NgReason{}; // why it can't be raised

    bool IsSameKey(const ClientAbilityPanelData& other) const;
    void CheckStatus(const ClientAbilityPanelData& old); // notes whether it has opened since
    bool IsCommon(
        const MasterdataAccessor& master = MasterdataAccessor::Instance()) const; // to all the character's coats
};

// A board, in its own order.
struct ClientAbilityPanelList
{
    List<Ref<ClientAbilityPanelData>> Panels = List<Ref<ClientAbilityPanelData>>::Empty();

    List<Ref<AbilityPanelData>> GetPanelDatas() const;
    Ref<ClientAbilityPanelData> GetPanelData(int64_t styleId, int64_t rarityId, int64_t panelId) const;
    List<Ref<ClientAbilityPanelData>> GetCommons(
        const MasterdataAccessor& master = MasterdataAccessor::Instance()) const;
    std::map<int64_t, List<int64_t>> GetUnlockChangedPanelIds(int64_t styleId) const; // by rarity
};

// The boards of all styles.
struct ClientAbilityPanelTable
{
    std::map<int64_t, ClientAbilityPanelList> StyleToPanels;

    void Clear() { StyleToPanels.clear(); }
    const ClientAbilityPanelList& GetList(int64_t styleId) const; // an empty one for an unknown style
    Ref<ClientAbilityPanelData> GetData(const AbilityPanelData* panel) const;
    void CheckStatus(const ClientAbilityPanelTable& previous);
    void ClearStatusChanged();
    ClientAbilityPanelList GetUnlockChangedList() const;
    ClientAbilityPanelList GetUnlockChangedList(MstAbilityPanelConditionTypeEnum condType,
        const MasterdataAccessor& master = MasterdataAccessor::Instance()) const; // those that it has opened
    static Ref<const MstAbilityPanelConditionRecord> GetAbilityPanelConditionRecord(
        const ClientAbilityPanelData* panel, const MasterdataAccessor& master = MasterdataAccessor::Instance());
};

} // namespace App
