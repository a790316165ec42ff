#pragma once
#include "dungeon/things/DungeonPassObject.hpp"
#include "engine/space/ParticleSystem.hpp"

namespace App
{

// A gate on the way of whoever escapes; it opens as they pass.
class DungeonHalfwayPointObject final : public DungeonPassObject
{
public:
    enum class StatusEnum : int32_t
    {
        Close,
        Open
    };

    StatusEnum Status{};
    Callback<void(DungeonHalfwayPointObject*)> OnTouch; // in and out

    void StartOpen(); // with its effect
    void StartOpenWait();
    void StartCloseWait();

private:
    void Bind(SceneFields& fields) override;
    void OnAwake() override;
    void OnStart() override;
    void UpdateOwn();
    void OnPass(Collider* other);
    void Show(const SceneObject* look);

    Handle<SceneObject> _pointCloseWait, _pointOpenWait, _pointThroughEffect;
    NamedEvent _onEventGUID;
    Handle<ParticleSystem> _pointThroughParticle; // while it flies
    float _time = 0; // seconds that it has flown
};

} // namespace App
