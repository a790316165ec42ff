#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Template.hpp"
#include "records/user/gear.hpp"

namespace App
{

// Whose breaks a row of marks shows.
struct LimitBreakSetting
{
    enum class Mode
    {
        Weapon,
        Spirit
    };

    enum Mode Mode = Mode::Weapon;
    Ref<WeaponData> Weapon;
    Ref<SpiritData> Spirit;
    int Step = 0; // how many, where there is no item

    int64_t Count() const; // how many are lit
    static constexpr int Marks = 5;
};

class LimitBreakIcon final : public QelComponent
{
public:
    void SetMarkActive(bool onOff);
    void SetMarkUpEffect(bool onOff);
    Routine PlayUpEffect(); // the effect stays

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _mark;
    Handle<ClipPlayer> _upAnimation;
};

// How often the limit of a weapon or a spirit was broken, of five times. It can play how marks are added.
class LimitBreakIconList final : public QelComponent
{
public:
    using Mode = enum LimitBreakSetting::Mode;
    using Setting = LimitBreakSetting;

    void Initialize(const Setting& setting);
    void Initialize(); // again, when the item has changed

    // Routines for the caller to run, which SkipAnimation() ends.
    Routine StartBreakAnimation(Ref<WeaponData> next);
    Routine StartBreakAnimation(Ref<SpiritData> next);
    void SkipAnimation();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_gridLayout, _icon)); }

    Handle<SceneObject> _gridLayout;
    Ref<const Template> _icon;
    std::vector<Handle<LimitBreakIcon>> _iconList;
    Setting _setting;
    Ref<WeaponData> _nextWeapon;
    int _animation = 0; // grows when one begins or is skipped, which ends those before
};

} // namespace App
