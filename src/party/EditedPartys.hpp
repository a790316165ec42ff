#pragma once
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/rules/party/CalcPartyEdit.hpp"
#include "records/user/party.hpp"

#include <optional>

namespace App
{

// Parties as they stand on a screen until they are saved. Nobody, and no piece of gear, is in one party twice: whoever
// gets it takes it from whoever had it. A changed party is a new record, so that whoever shows the old one isn't
// surprised.
class EditedPartys
{
public:
    using Position = MstPartyUnitPositionEnum;
    enum class Pool
    {
        Own, // each party takes from all that the player has
        Shared // they fight at the same time: nobody, and nothing, is in two of them
    };

    explicit EditedPartys(Parties stored, Pool pool = Pool::Own) : _partys(std::move(stored)), _pool(pool) {}

    const Parties& GetAll() const { return _partys; }
    Ref<PartyData> Get(int32_t partyNo) const; // none for an unknown number
    Ref<PartyUnitData> GetUnit(int32_t partyNo, Position position) const;
    std::optional<Position> FindChara(int32_t partyNo, int64_t charaId) const;

    // ---- in a shared pool; nobody and false elsewhere

    Ref<PartyUnitData> FindElsewhere(int32_t partyNo, int64_t charaId) const; // as a member of another party
    // Whether another party would lose somebody or something to these.
    bool WouldTakeFromOthers(int32_t partyNo, const List<Ref<PartyUnitData>>& units, int64_t mainSpiritUniqueIdx) const;

    // ---- who has it

    struct Holder
    {
        int32_t PartyNo = 0;
        int64_t StyleId = 0; // 0: the party itself
    };
    // Who would lose that piece to this member, or to the party itself. Nobody does where each party takes from all.
    std::optional<Holder> FindHolder(const GearPiece& piece, const Holder& next) const;

    // ---- members

    // Places somebody, who brings no gear along. Whoever is in the party already changes places with the one there, and
    // both keep theirs, unless one puts on another coat for it; whoever comes from another party of a shared pool keeps
    // it, too. 0 leaves the place empty.
    void SetStyle(int32_t partyNo, Position position, int64_t styleId);
    // These come off another member, of spirits also off the party itself. 0 takes off.
    void SetWeapon(int32_t partyNo, Position position, int64_t uniqueIdx);
    void SetSpirit(int32_t partyNo, Position position, int64_t uniqueIdx);
    void SetAccessory(int32_t partyNo, Position position, int64_t uniqueIdx);
    void SetDisableSpiritSkill(int32_t partyNo, Position position, bool isDisabled);

    // ---- the party itself

    void SetMainSpirit(int32_t partyNo, int64_t uniqueIdx);
    void SetName(int32_t partyNo, const std::string& name);
    void Replace(int32_t partyNo, const List<Ref<PartyUnitData>>& units, int64_t mainSpiritUniqueIdx);

    // ---- against what is stored

    Parties GetChanged() const; // of a shared pool all of them, once one is
    void DropMissing(); // gear that the player has no longer
    CalcPartyEdit::CheckPartyResultEnum Check() const; // of all of them

private:
    template <class F>
    void Edit(int32_t partyNo, F&& change); // on a copy, which then takes the party's place
    void SetGear(int32_t partyNo, Position position, int64_t PartyUnitData::* slot, int64_t uniqueIdx);
    void TakeFromOthers(int32_t partyNo); // in a shared pool, whatever that party has

    Parties _partys;
    Pool _pool;
};

} // namespace App
