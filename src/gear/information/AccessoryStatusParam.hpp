/*
 * Declares the panel with an accessory's values and abilities; its owner calls Initialize for each
 * accessory and learns of taps on abilities through a callback.
 */
#pragma once
#include "kit/panels/ParamText.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"

namespace App
{

// What an accessory adds and can do.
class AccessoryStatusParam final : public QelComponent
{
public:
    // Looked up only when a tap comes, so it may be set before or after Initialize.
    Callback<void(List<Ref<const MstAbilityElementRecord>>)> OnTapAbility; // all of them

    void Initialize(const AccessoryData* accessory);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(
            NAMED(_statusEmptyText, _abilityEmptyText, _atkAccessoryParamText, _defAccessoryParamText, _abilityItems));
    }

    Handle<SceneObject> _statusEmptyText, _abilityEmptyText;
    Handle<CharaEditAccessoryParamText> _atkAccessoryParamText, _defAccessoryParamText;
    std::vector<Handle<WeaponAbilityItem>> _abilityItems;
};

} // namespace App
