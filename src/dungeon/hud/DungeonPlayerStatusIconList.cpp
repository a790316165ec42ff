/*
 * Switches the signs over a character on and off with clips and keeps the whole list placed over
 * its target. An icon's own active flag serves as its state, so no other record is kept.
 */
#include "dungeon/hud/DungeonPlayerStatusIconList.hpp"

#include "dungeon/hud/PlaceOver.hpp"
#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonPlayerStatusIconList)

void DungeonPlayerStatusIconList::Bind(SceneFields& fields) { fields.Bind(NAMED(_icons)); }

void DungeonPlayerStatusIconList::SetStatusIcon(IconType type, bool isShown)
{
    SceneObject* icon = size_t(type) < _icons.size() ? _icons[size_t(type)] : nullptr;
    // A sign that is already up isn't started again, so its loop runs on undisturbed.
    if (!icon || icon->IsActive() == isShown)
        return;
    icon->SetActive(true);
    const Handle<ClipPlayer> clips = icon->Get<ClipPlayer>();
    UIUtil::Restart(clips, isShown ? "Default" : "Out");
    if (isShown)
        UIUtil::PlaySafeQueued(clips, "Loop", ClipPlayer::QueueMode::CompleteOthers);
}

void DungeonPlayerStatusIconList::ResetStatusIcon()
{
    // Turned off at once, without the "Out" clip.
    for (SceneObject* icon : _icons)
        UIUtil::SetDisplay(icon, false);
}

void DungeonPlayerStatusIconList::SetPos(const Camera* targetCamera, const SceneObject* target)
{
    PlaceOver(GetSceneObject(), targetCamera, target);
}

} // namespace App
