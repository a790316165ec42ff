#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/SkillIcon.hpp"
#include "records/master/common.hpp"
#include "records/master/spirit_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The skill that a spirit puts in the place of its wearer's, once it has come so far.
class SpiritSkillItem final : public QelComponent
{
public:
    Callback<void(Ref<const MstSkillRecord>, MstPlayerSkillSlotEnum)> OnTap;

    void Initialize(const SpiritData* spirit, bool isForceOpen); // hidden without a skill

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowAttributions();

    Handle<AppButton> _skillButton;
    Handle<Label> _skillNameText, _bpNumText;
    Handle<SkillIcon> _skillIcon;
    Handle<AttributionIcon> _attributionIcon1, _attributionIcon2;
    Handle<SceneObject> _nullBp, _nullLock;
    Ref<const MstSkillRecord> _skillRecord;
    MstPlayerSkillSlotEnum _skillSlot = MstPlayerSkillSlotEnum::None;
};

// The first evolution that brings a skill; none when there is none.
Ref<const MstSpiritEvolutionRecord> GetSkillEvolution(const SpiritData* spirit);

} // namespace App
