/*
 * Declares the small spirit panel, which remembers only the spirit last given to Initialize; the
 * mode is used there and not kept.
 */
#pragma once
#include "kit/cells/SpiritListItem.hpp"
#include "kit/marks/SimpleInfoLimitBreakIconList.hpp"
#include "kit/panels/ParamText.hpp"
#include "kit/skills/CharaInfoAbilityButton.hpp"

namespace App
{

// A spirit at a glance, where SpiritCustomInfo is too large: content/templates/gear/CharaEditSpiritInfo.json
class CharaEditSpiritInfo final : public QelComponent
{
public:
    // Decides only whether _nullButton is shown, and EquipNext needs a spirit for that as well.
    enum class Mode
    {
        Normal,
        EquipNext // what somebody would wear
    };

    // OnEquip is called only while a spirit is held.
    Callback<void(Ref<SpiritData>)> OnShowInfo, OnEquip;

    void Initialize(const Ref<SpiritData>& spirit, Mode mode);
    // Going through Initialize keeps one path for filling and clearing.
    void SetEmpty() { Initialize(nullptr, Mode::Normal); }
    const Ref<SpiritData>& GetSpiritData() const { return _spiritData; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _nullInfo, _nullEmpty, _nullParameter, _nullAbilityList, _nullButton;
    Handle<SpiritListItem> _spiritIcon;
    std::vector<Handle<CharaEditSpiritInfoParamText>> _spiritParamText;
    Handle<Label> _spiritName;
    Handle<CharaInfoAbilityButton> _abilityItem;
    // Optional in the scene, so it is checked before it is filled.
    Handle<SimpleInfoLimitBreakIconList> _limitBreakIconList;
    Handle<AppButton> _equipButton;
    Ref<SpiritData> _spiritData;
};

} // namespace App
