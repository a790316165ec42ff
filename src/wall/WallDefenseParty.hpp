#pragma once
#include "quest/detail/QuestDetailPartyListItem.hpp"

namespace App
{

// One of the three teams on the wall, by its leader: wall/Team.json
class WallDefensePartyItem final : public QelComponent
{
public:
    Callback<void(int32_t partyNo)> OnTapPartyItem;

    void Initialize(int32_t partyNo);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_leader, _textPartyName)); }

    Handle<QuestDetailPartyListItem> _leader;
    Handle<Label> _textPartyName;
};

// All three, and what they lend to each other.
class WallDefenseParty final : public QelComponent
{
public:
    Callback<void(int32_t partyNo)> OnTapItem;

    void Initialize(); // anew, whenever somebody may have changed

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_items, _textBonusHp, _textBonusAttack)); }

    std::vector<Handle<WallDefensePartyItem>> _items; // from left to right
    Handle<Label> _textBonusHp, _textBonusAttack;
};

} // namespace App
