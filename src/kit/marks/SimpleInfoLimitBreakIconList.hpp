#pragma once
#include "kit/marks/LimitBreakIconList.hpp"

namespace App
{

class SimpleInfoLimitBreakIcon final : public QelComponent
{
public:
    enum class Type
    {
        Off,
        On,
        Up, // will be broken
        Max
    };

    void Initialize(Type type);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon)); }

    std::array<Handle<SceneObject>, 3> _icon; // the empty frame, the lit mark, what will come
};

// The same five marks in the short panels about an item, which also show the breaks that are about to come.
class SimpleInfoLimitBreakIconList final : public QelComponent
{
public:
    using Mode = enum LimitBreakSetting::Mode;
    using Setting = LimitBreakSetting;

    void Initialize(const Setting& setting);
    void Initialize(); // again, when the item has changed
    void SetParam(int limitBreakNum); // so many will come
    Routine StartBreakAnimation(Ref<WeaponData> next); // for the caller to run
    void SkipAnimation();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_gridLayout, _icon)); }
    void LightBelow(int64_t count);

    Handle<SceneObject> _gridLayout;
    Ref<const Template> _icon;
    std::vector<Handle<SimpleInfoLimitBreakIcon>> _iconList;
    Setting _setting;
    Ref<WeaponData> _nextWeapon;
    int _animation = 0;
};

} // namespace App
