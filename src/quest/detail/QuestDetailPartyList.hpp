#pragma once
#include "engine/SceneFields.hpp"
#include "quest/detail/QuestDetailPartyListItem.hpp"

namespace App
{

struct ClientPartyData;

// Everybody of one party: quest/PartyRow.json
class QuestDetailPartyList final : public QelComponent
{
public:
    void SetParty(const Ref<ClientPartyData>& party, const QuestDetailPartyListItem::Setting& setting);
    void SetAllButtonEnabled(bool isOn);

    // The next one comes from that side and takes the old one's place, which is hidden then.
    static Routine PushOut(Handle<QuestDetailPartyList> old, Handle<QuestDetailPartyList> next, int way);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_mainItems, _subItems)); }

    std::vector<Handle<QuestDetailPartyListItem>> _mainItems, _subItems;
};

} // namespace App
