#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// What the three teams at the wall lend everybody in them, and the shells that their Glims bring.
class QuestDetailWallDefense final : public QelComponent
{
public:
    void Initialize(int64_t eventId);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_bonusAttackText, _bonusHpText, _spiritBonusRoot, _spiritBonusText));
    }

    Handle<Label> _bonusAttackText, _bonusHpText, _spiritBonusText;
    Handle<SceneObject> _spiritBonusRoot; // hidden without such Glims
};

} // namespace App
