#pragma once
#include "battle/BattleNews.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/battle/BattleBasicData.hpp"
#include "kit/events/EscapeStepIcons.hpp"

namespace App
{

// What light feet bring in a fight of an escape: the ability, how many feathers' steps it took, and whether a Glim that
// the event favours is along.
class EscapeBattleStart final : public QelComponent
{
public:
    using Abilities = List<BattleBasicData::SystemAbilityData>;

    void Initialize(const MstEscapeRecord* escapeRecord, const MstEscapeDungeonSetRecord* escapeDungeonSetRecord,
        const ClientPartyData* partyData, const Abilities& systemAbilityList);

private:
    void Bind(SceneFields& fields) override;
    static bool IsSpiritAlong(int64_t spiritId, const ClientPartyData& party);
    Routine InOut();

    Handle<ClipPlayer> _cutinAnimation; // "In", "Default", "Out"; hidden at first
    std::vector<Handle<Label>> _text; // it and its shine
    std::vector<Handle<EscapeBootsIcon>> _boostIcons; // a step each
    Handle<SceneObject> _spiritRoot;
    Handle<EscapeBootsIcon> _spiritBonusIcon;
    const BattleNews::Hold _hold{BattleNews::Show::CutIn};
};

} // namespace App
