#pragma once
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"

namespace App
{

// Whose coat it is, and what it fights with.
class StylePlate final : public QelComponent
{
public:
    void Initialize(int64_t styleId);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _styleNameText, _charaNameText;
    Handle<AttributionIcon> _attributionIcon;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
};

} // namespace App
