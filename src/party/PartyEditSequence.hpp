#pragma once
#include "core/SceneDefine.hpp"
#include "party/PartyEdit.hpp"

namespace App
{

struct PartyEditEntry
{
    static constexpr auto Scene = SceneDefine::StaticScene::PartyEdit;
    SceneDefine::StaticScene BackScene = SceneDefine::StaticScene::Home;
    Ref<ClientPartyUnitData> ExtraUnit; // a guest
};

// The scene in which the player's own parties are made up.
class PartyEditSequence final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_partyEdit)); }
    void WhenStarted() override;

    Handle<PartyEdit> _partyEdit;
};

} // namespace App
