#pragma once
#include "core/SceneDefine.hpp"
#include "party/PartyEdit.hpp"

namespace App
{

// The scene in which the player's own parties are made up.
class PartyEditSequence final : public QelComponent
{
public:
    // For the next time alone; whoever loads the scene says so before.
    static inline SceneDefine::StaticScene BackScene = SceneDefine::StaticScene::Home;
    static inline Ref<ClientPartyUnitData> ExtraUnit; // a guest

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_partyEdit)); }
    void WhenStarted() override;

    Handle<PartyEdit> _partyEdit;
};

} // namespace App
