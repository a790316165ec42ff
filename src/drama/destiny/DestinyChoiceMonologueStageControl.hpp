#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Image.hpp"

#include <map>

namespace App
{

// Where somebody stands alone and speaks for a door: what it leads to lies behind.
class DestinyChoiceMonologueStageControl final : public DestinyChoicePart
{
public:
    void Initialize(); // forgets all
    // Once for each id; the first one counts.
    void RegisterChara(int64_t charaId, int64_t bodyId, const Ref<const Template>& chara);
    void RegisterBackground(int64_t backgroundId, const Ref<const Picture>& picture);
    void SwitchChara(int64_t charaId, int64_t bodyId);
    void SwitchBackground(int64_t backgroundId);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_background, _charaRoot)); }

    Handle<Image> _background;
    Handle<SceneObject> _charaRoot;
    std::map<int64_t, Ref<const Picture>> _mapBackground;
    std::map<int64_t, Handle<SceneObject>> _mapChara;
};

} // namespace App
