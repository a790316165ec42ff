/*
 * Creates windows from templates below its own object and gives each one Dismiss as its callback.
 * Each Show method goes through Open, which yields null while a window is up, so a second request
 * is dropped and not kept for later. Dismiss destroys the object of the open window.
 */
#include "kit/skills/DetailWindows.hpp"

namespace App
{

HOVRA_COMPONENT(DetailWindows)

template <class Window>
Window* DetailWindows::Open(const Ref<const Template>& source)
{
    // Nothing in this class resets `_open`, so the next window depends on the handle turning false
    // once the old object is gone.
    if (_open)
        return nullptr;
    const auto window = Instantiate<Window>(source, GetSceneObject());
    _open = window;
    return window;
}

void DetailWindows::ShowSkill(const Ref<const MstSkillRecord>& skill, MstPlayerSkillSlotEnum slot, int64_t styleId,
    const Panels& panels, int32_t addLevel, bool isSpiritSkillChange)
{
    if (auto* window = Open<CharaInfoSkillWindow>(_skillWindow))
        window->Initialize({this, &DetailWindows::Dismiss}, GetSceneObject(), skill, slot, styleId, panels, addLevel,
            isSpiritSkillChange);
}

void DetailWindows::ShowOpenElement(const Ref<const MstAbilityPanelSetRecord>& panel)
{
    if (auto* window = Open<CharaInfoSkillWindow>(_skillWindow))
        window->InitializeByOpenElement({this, &DetailWindows::Dismiss}, GetSceneObject(), panel);
}

void DetailWindows::ShowAbility(const Ref<const MstAbilityRecord>& ability, AbilityType type, int64_t styleId,
    const Panels& panels, int32_t addLevel, const Ref<const MstWorldLayerRecord>& worldLayer)
{
    if (auto* window = Open<CharaInfoAbilityWindow>(_abilityWindow))
        window->Initialize(
            {this, &DetailWindows::Dismiss}, GetSceneObject(), ability, styleId, panels, addLevel, type, worldLayer);
}

} // namespace App
