#pragma once
#include "data/queries/battle/Might.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "party/AutoEditParam.hpp"
#include "records/user/gear.hpp"

namespace App
{

// The player's gear in the order in which the game tries it on: what counts more in an event, then the strongest. Where
// the player wants it so, without what another party of the wall defence uses.
class AutoGear
{
public:
    // `partys` are edited together with that one, and may not be saved yet.
    AutoGear(const AutoEditParam& param, const MightSetting* mightSetting, const PartyEditQuestInfo* quest,
        int32_t partyNo, const Parties& partys)
        : _param(param),
          _mightSetting(mightSetting),
          _quest(quest && param.IsEventImportant() ? quest : nullptr),
          _partyNo(partyNo),
          _partys(partys)
    {
    }

    List<Ref<WeaponData>> Weapons() const;
    List<Ref<SpiritData>> Spirits() const;
    List<Ref<AccessoryData>> Accessories() const;

    // Only those that count more in the event, if there is one.
    List<Ref<SpiritData>> Preferred(const List<Ref<SpiritData>>& spirits) const;
    List<Ref<AccessoryData>> Preferred(const List<Ref<AccessoryData>>& accessories) const;

private:
    template <class T>
    bool IsFree(const Ref<T>& piece) const;

    const AutoEditParam& _param;
    const MightSetting* _mightSetting;
    const PartyEditQuestInfo* _quest; // none when the event doesn't matter
    int32_t _partyNo;
    const Parties& _partys;
};

} // namespace App
