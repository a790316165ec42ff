#pragma once
#include "kit/icons/WeaponTypeIcon.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class WeaponTypeButton;

struct IEventSystemWeaponTypeButton
{
    virtual ~IEventSystemWeaponTypeButton() = default;
    virtual void OnTapWeaponTypeButton(WeaponTypeButton* button) = 0;
};

// A kind of weapon to be chosen. A tap asks the parent, who sets the mark.
class WeaponTypeButton final : public QelComponent
{
public:
    void Initialize(const Handle<SceneObject>& parent, int64_t weaponTypeId, bool isCheck);
    void SetCheckMark(bool onOff);
    bool IsCheckMark() const { return _checkMark->IsActive(); }
    int64_t GetWeaponCategoryId() const { return _weaponTypeId; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_button, _weaponTypeIcon, _checkMark)); }
    void OnTap();

    Handle<AppButton> _button;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<SceneObject> _checkMark, _parent;
    int64_t _weaponTypeId = 0;
};

} // namespace App
