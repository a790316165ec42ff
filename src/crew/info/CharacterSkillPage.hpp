#pragma once
#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "kit/skills/CharaInfoSkillButton.hpp"
#include "kit/skills/DetailWindows.hpp"

#include <vector>

namespace App
{

struct ClientPartyUnitData;

// What somebody can do in a fight, and what they are to the town that they come from: crew/SkillPage.json
class CharacterSkillPage final : public QelComponent
{
public:
    void Show(const ClientPartyUnitData& unit, bool isDefault); // the latter: as they would come, without any panel
    bool IsDetailOpen() const { return _details->IsOpen(); } // a window about one of them lies over the page

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowSkills(const ClientPartyUnitData& unit, bool isDefault);

    std::vector<Handle<CharaInfoSkillButton>> _skillButtons; // in the order of the slots
    Handle<CharaInfoSkillButton> _overDriveButton;
    Handle<AppButton> _keyCharaButton, _firstAttackButton;
    Handle<Label> _keyCharaSkillName, _firstAttackName;
    Handle<DetailWindows> _details;

    int64_t _styleId = 0;
    List<Ref<AbilityPanelData>> _abilityPanels;
    Ref<const MstWorldLayerRecord> _keyLayer;
    Ref<const MstAbilityRecord> _firstAttack;
};

} // namespace App
