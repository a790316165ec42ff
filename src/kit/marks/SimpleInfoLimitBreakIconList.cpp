/*
 * Shows limit breaks as marks that are empty, lit or about to come, and lights the new ones after
 * a delay. Initialize stores the setting and makes the marks, SetParam draws them from its count,
 * and StartBreakAnimation and SkipAnimation both finish through LightBelow. The counter _animation
 * decides whether a waiting routine may still do so.
 */
#include "kit/marks/SimpleInfoLimitBreakIconList.hpp"

#include "core/SkippableWaitForSeconds.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SimpleInfoLimitBreakIcon)
HOVRA_COMPONENT(SimpleInfoLimitBreakIconList)

void SimpleInfoLimitBreakIcon::Initialize(Type type)
{
    // The empty frame stays on for Up as well, so a coming mark is drawn together with its frame.
    UIUtil::SetDisplay(_icon[0], type != Type::On);
    UIUtil::SetDisplay(_icon[1], type == Type::On);
    UIUtil::SetDisplay(_icon[2], type == Type::Up);
}

void SimpleInfoLimitBreakIconList::Initialize(const Setting& setting)
{
    _setting = setting;
    Initialize();
}

void SimpleInfoLimitBreakIconList::Initialize()
{
    while (int(_iconList.size()) < Setting::Marks)
        _iconList.push_back(Instantiate<SimpleInfoLimitBreakIcon>(_icon, _gridLayout));
    SetParam(0);
}

void SimpleInfoLimitBreakIconList::SetParam(int limitBreakNum)
{
    using enum SimpleInfoLimitBreakIcon::Type;
    const int64_t now = _setting.Count();
    // With 2 breaks done and 1 to come, marks 0 and 1 are On, 2 is Up and the rest are Off.
    for (int i = 0; i < int(_iconList.size()); ++i)
        _iconList[size_t(i)]->Initialize(i < now ? On : i < now + limitBreakNum ? Up : Off);
}

void SimpleInfoLimitBreakIconList::LightBelow(int64_t count)
{
    // Only turns marks on; those from count upward keep their state.
    for (int i = 0; i < int(_iconList.size()); ++i)
        if (i < count)
            _iconList[size_t(i)]->Initialize(SimpleInfoLimitBreakIcon::Type::On);
}

Routine SimpleInfoLimitBreakIconList::StartBreakAnimation(Ref<WeaponData> next)
{
    if (!_setting.Weapon || !next || _iconList.empty())
        co_return;
    _nextWeapon = next;
    // Remembers its own number: a skip or a newer start during the wait raises _animation, and
    // this routine then ends without touching the marks.
    const int animation = ++_animation;
    co_yield SkippableWaitForSeconds(1);
    if (animation != _animation)
        co_return;
    LightBelow(next->LimitBreakCnt);
    co_yield Frame();
}

void SimpleInfoLimitBreakIconList::SkipAnimation()
{
    // Raised first to cancel a waiting routine, whose final state is then shown at once.
    ++_animation;
    if (_setting.Weapon && _nextWeapon)
        LightBelow(_nextWeapon->LimitBreakCnt);
}

} // namespace App
