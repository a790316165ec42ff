#pragma once
#include "core/QelComponent.hpp"

namespace App
{

// Where signs and effects hang on somebody who walks in a dungeon.
class DungeonPlayerModelInfo final : public QelComponent
{
public:
    Handle<SceneObject> OffsetTrans; // steps aside in motions that ask for it
    Handle<SceneObject> StatusIconTrans, StaminaTrans; // above
    Handle<SceneObject> CenterTrans, FootTrans; // effects

private:
    void Bind(SceneFields& fields) override;
};

} // namespace App
