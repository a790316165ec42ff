#pragma once
#include "core/SingletonComponent.hpp"
#include "engine/SceneFields.hpp"

#include <vector>

namespace App
{

// Shows that the game server is being asked, and keeps touches away meanwhile.
class Connecting final : public SingletonComponent<Connecting>
{
public:
    void SetDispIcon(bool isOn); // not counted
    void SetTouchBlock(bool isOn, const Tracked* owner); // goes when every one is taken back
    void Clear();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_touchBlock, _iconTop)); }
    void OnSingletonAwake() override;

    Handle<SceneObject> _touchBlock, _iconTop;
    std::vector<const Tracked*> _blockRequests;
};

} // namespace App
