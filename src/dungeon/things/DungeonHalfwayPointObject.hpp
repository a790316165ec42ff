#pragma once
#include "dungeon/things/DungeonLabelActor.hpp"

namespace App
{

// A gate on the way of whoever escapes; it opens as they pass.
class DungeonHalfwayPointObject final : public DungeonLabelActor
{
public:
    enum class StatusEnum : int32_t
    {
        Close,
        Open
    };

    int32_t SymbolNo = 0;
    StatusEnum Status{};
    Callback<void(DungeonHalfwayPointObject*)> OnTouch; // in and out

    Vector3 GetCenter() const;
    Vector3 GetPassBounds() const { return _passSize; }
    void StartOpen();
    void StartOpenWait();
    void StartCloseWait();

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _pointCloseWait, _pointOpenWait, _pointThroughEffect;
    Vector3 _passCenter, _passSize{3, 3, 1};
    NamedEvent _onEventGUID;
};

} // namespace App
