/*
 * Keeps the pictures of one part of the stage and the state each is in. Make finds a picture or
 * creates it hidden, Show and Hide play its animation and move the state along, and Trim lets an
 * old hidden one go. Erasing a picture destroys its scene object.
 */
#include "drama/overlay/DramaPictures.hpp"

#include "drama/player/DramaOperations.hpp"

#include <algorithm>

namespace App
{

constexpr size_t MaxImageCacheSize = 3;

DramaPicture::~DramaPicture()
{
    if (Object)
        Object->Destroy();
}

Routine DramaPicture::Show(float duration)
{
    const auto animation = Object ? Object->Get<IDramaPictureAnimation>() : nullptr;
    return Change(State::Showing, State::Shown, animation ? animation->Appear(duration) : Routine());
}

Routine DramaPicture::Hide(float duration)
{
    const auto animation = Object ? Object->Get<IDramaPictureAnimation>() : nullptr;
    return Change(State::Hiding, State::Hidden, animation ? animation->Vanish(duration) : Routine());
}

Routine DramaPicture::Change(State during, State after, Routine animation)
{
    _state = during;
    co_yield std::move(animation);
    // If Hide comes while Show is still running, the state is already Hiding when the appearing
    // ends, and must not be set to Shown.
    if (_state == during) // else another command has turned it round
        _state = after;
}

Handle<DramaPicture> DramaPictures::Current() const
{
    const auto found = std::ranges::find_if(_all, [](const auto& picture) { return picture->IsShow(); });
    return found == _all.end() ? nullptr : found->get();
}

Handle<DramaPicture> DramaPictures::Find(int64_t id) const
{
    const auto found = std::ranges::find_if(_all, [id](const auto& picture) { return picture->Id == id; });
    return found == _all.end() ? nullptr : found->get();
}

Handle<DramaPicture> DramaPictures::Make(int64_t id, const DramaPrefabResource& templates, SceneObject* parent)
{
    if (const auto picture = Find(id))
        return picture;
    const auto source = templates.Get(id);
    if (!source)
        return nullptr;
    _all.push_back(std::make_unique<DramaPicture>(id, Instantiate(source, parent)));
    return _all.back().get();
}

void DramaPictures::Trim()
{
    if (_all.size() <= MaxImageCacheSize)
        return;
    // Shown pictures count towards the limit but are never removed, nor are those still hiding.
    // With four pictures, the first three hidden, the one made earliest goes. Call this after
    // Show, because a picture fresh from Make is still Hidden.
    const auto hidden = std::ranges::find_if(_all, [](const auto& picture) { return picture->IsHidden(); });
    if (hidden != _all.end())
        _all.erase(hidden);
}

Routine DramaPictures::HideAll(float duration) const
{
    std::vector<Routine> all;
    for (const auto& picture : _all)
        if (picture->IsShow())
            all.push_back(picture->Hide(duration));
    return Zip(std::move(all));
}

} // namespace App
