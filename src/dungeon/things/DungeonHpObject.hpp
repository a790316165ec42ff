#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// A herb, which fills a flask.
class DungeonHpObject final : public DungeonLabelActor
{
public:
    int32_t SymbolNo = 0;
    int64_t SupportItemId = 0;
    Callback<bool(DungeonHpObject*)> OnTouch; // whether it was taken

    void PlayDisappearance(int64_t vfxId);

private:
    void Bind(SceneFields& fields) override;
    void WhenDisabled() override;
    void OnEnter(Collider* other);

    Handle<SceneObject> _objDisappearance;
};

} // namespace App
