#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "records/master/drama.hpp"

namespace App
{

// Whom a story is about. Without anybody it isn't seen.
class ScenarioPortrait final : public QelComponent
{
public:
    // Both tell whether the player has them.
    bool ShowChara(int64_t charaId, const MstDramaSceneRecord* scene);
    bool ShowStyle(int64_t styleId, const MstDramaSceneRecord* scene);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_characterIcon, _lockIcon, _keyCharaIcon)); }
    bool Show(bool isOwned, int64_t charaId, const MstDramaSceneRecord* scene);

    Handle<CharacterIcon> _characterIcon;
    Handle<SceneObject> _lockIcon;
    Handle<SceneObject> _keyCharaIcon; // stands for an answer of the story's town
};

} // namespace App
