/*
 * Lights a row of marks up to an item's limit break count and plays how new ones are added.
 * Initialize has to run first, since it creates the icons and stores the setting the animations
 * start from. Each animation, and SkipAnimation too, raises a shared counter, and a loop that
 * finds it changed ends.
 */
#include "kit/marks/LimitBreakIconList.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(LimitBreakIcon)
HOVRA_COMPONENT(LimitBreakIconList)

int64_t LimitBreakSetting::Count() const
{
    // Without the item that the mode names, the count falls back to Step, with a negative one
    // taken as 0.
    if (Mode == Mode::Weapon && Weapon)
        return Weapon->LimitBreakCnt;
    if (Mode == Mode::Spirit && Spirit)
        return Spirit->LimitBreakCnt;
    return std::max(Step, 0);
}

void LimitBreakIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_mark));
    fields.BindOptional(NAMED(_upAnimation));
}

void LimitBreakIcon::SetMarkActive(bool onOff) { UIUtil::SetDisplay(_mark, onOff); }
void LimitBreakIcon::SetMarkUpEffect(bool onOff) { UIUtil::SetDisplay(_upAnimation, onOff); }

Routine LimitBreakIcon::PlayUpEffect()
{
    SetMarkUpEffect(true);
    co_yield UIUtil::WaitForPlayAnimation(_upAnimation, "Default");
}

void LimitBreakIconList::Initialize(const Setting& setting)
{
    _setting = setting;
    Initialize();
}

void LimitBreakIconList::Initialize()
{
    // Icons are created on the first call and reused afterwards.
    while (int(_iconList.size()) < Setting::Marks)
        _iconList.push_back(Instantiate<LimitBreakIcon>(_icon, _gridLayout));
    for (int i = 0; i < Setting::Marks; ++i)
    {
        _iconList[size_t(i)]->SetMarkActive(i < _setting.Count());
        _iconList[size_t(i)]->SetMarkUpEffect(false);
    }
}

Routine LimitBreakIconList::StartBreakAnimation(Ref<WeaponData> next)
{
    if (!_setting.Weapon || !next || _iconList.empty())
        co_return;
    _nextWeapon = next;
    // Keeps this run's own number, to compare with the counter after every wait.
    const int animation = ++_animation;
    // Capped at the number of marks, so that the index stays inside the list.
    const int64_t end = std::min<int64_t>(next->LimitBreakCnt, Setting::Marks);
    for (int64_t i = _setting.Weapon->LimitBreakCnt; i < end && animation == _animation; ++i)
    {
        const Handle<LimitBreakIcon> icon = _iconList[size_t(i)];
        // Going from 1 break to 3, mark 1 starts and is left running for 0.3 seconds, then mark 2,
        // the last, is waited for until its clip ends.
        if (i + 1 == next->LimitBreakCnt)
            co_yield icon->PlayUpEffect();
        else
        {
            // Runs on the icon itself, where StopRoutines in SkipAnimation can end it.
            icon->Run(icon->PlayUpEffect());
            co_yield Seconds{0.3f};
        }
    }
}

Routine LimitBreakIconList::StartBreakAnimation(Ref<SpiritData> next)
{
    if (!next || _iconList.empty())
        co_return;
    const int animation = ++_animation;
    // Without a spirit in the setting, the marks are played from the first one on.
    const int64_t begin = _setting.Spirit ? _setting.Spirit->LimitBreakCnt : 0;
    // A skip during these frames is noticed when the loop below first checks the counter.
    for (int frame = 0; frame < 45; ++frame)
        co_yield Frame();
    for (int64_t i = begin; i < std::min<int64_t>(next->LimitBreakCnt, Setting::Marks) && animation == _animation; ++i)
    {
        const Handle<LimitBreakIcon> icon = _iconList[size_t(i)];
        icon->Run(icon->PlayUpEffect());
        // The last effect isn't waited for either: the routine ends 0.3 seconds after starting it.
        co_yield Seconds{0.3f};
    }
}

void LimitBreakIconList::SkipAnimation()
{
    ++_animation;
    for (const Handle<LimitBreakIcon>& icon : _iconList)
        icon->StopRoutines();
    // A skipped weapon animation still has to end with the marks of the new count lit, which the
    // effects alone don't do.
    if (_setting.Weapon && _nextWeapon)
        for (int i = 0; i < int(_iconList.size()); ++i)
            if (i < _nextWeapon->LimitBreakCnt)
                _iconList[size_t(i)]->SetMarkActive(true);
}

} // namespace App
