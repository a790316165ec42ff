#pragma once
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/common_names.hpp"
#include "records/master/map_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Leads from a town's map to its other one, the harder or the easier one.
class ModeChangeButton final : public QelComponent
{
public:
    Callback<void(Ref<const MstMapRecord> nextMap)> OnTap; // only when the player has it

    void Initialize(int64_t mapId, MstQuestDifficultyEnum difficulty);
    void SetIcon(bool open);
    Routine PlayOpenEffect();

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapImpl();
    void TellCondition() const;

    Handle<Label> _modeText;
    Handle<AppButton> _button;
    Handle<SceneObject> _newMarkBadge, _lockIcon;
    Handle<SceneObject> _nullChallengeOn, _nullChallengeOff, _nullExtremeOn, _nullExtremeOff;
    Handle<SceneObject> _nullEffect;
    Ref<const Template> _openEffectMapPrefab;
    bool _isOpen = false, _isNew = false;
    Ref<const MstMapRecord> _nextMapRecord; // none when the town has no other
};

} // namespace App
