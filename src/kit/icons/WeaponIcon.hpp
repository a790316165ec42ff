#pragma once
#include "kit/icons/LoadingIcon.hpp"

namespace App
{

// A weapon's picture: that of its model in the hand that it is used with.
class WeaponIcon final : public LoadingIcon
{
public:
    void Initialize(int64_t weaponId);
    bool IsReady() const { return true; } // may be used while its picture comes
    void SetColor(Colour colour);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_iconImage)); }
    void Load(int64_t weaponId) override;

    Handle<Image> _iconImage;
};

} // namespace App
