#pragma once
#include "kit/panels/SpiritProtectionItem.hpp"
#include "kit/Rows.hpp"
#include "kit/skills/CharaInfoAbilityButton.hpp"

namespace App
{

// What a spirit gives a party that it protects: to all, and to each place of its formation.
class SpiritInfoProtection final : public QelComponent
{
public:
    Callback<void(Ref<const MstAbilityRecord>)> OnTapProtectionAbility, OnTapPartyProtectionAbility;
    Callback<void()> OnTapFormationInfo;

    void Initialize(const Ref<SpiritData>& spirit);
    void Clear();
    void SetLevelEffect(int32_t level); // as it would be

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Ref<const Template> _protectionItem;
    Handle<SceneObject> _protectionList, _emptyText;
    Handle<CharaInfoAbilityButton> _commonAbilityButton;
    Handle<AppButton> _formationInfoButton;
    Handle<Label> _protectionNameText;
    std::vector<Handle<SpiritProtectionItem>> _protectionItems;
};

} // namespace App
