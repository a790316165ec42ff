#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

struct WallDefenseTargetData;

// When a foe goes home. One that nobody else knows of has all the time in the world, and no countdown.
class WallDefenseTargetRemainTime final : public QelComponent
{
public:
    void Initialize(const Ref<WallDefenseTargetData>& target);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _textTime)); }
    void EachFrame() override;

    Handle<SceneObject> _root;
    Handle<Label> _textTime;
    Ref<WallDefenseTargetData> _data; // none: there is no countdown
};

} // namespace App
