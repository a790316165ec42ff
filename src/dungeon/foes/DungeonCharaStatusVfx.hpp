#pragma once
#include "core/StateMachine.hpp"
#include "dungeon/figures/DungeonBaseActor.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/dungeon.hpp"

#include <map>

namespace App
{

// Shows on a foe how strong it is against the crew.
class DungeonCharaStatusVfx final : public DungeonBaseActor
{
public:
    DungeonCharaStatusVfx() : DungeonBaseActor(ActorGroup::Object) {}

    void SetDiffLv(int32_t diffLv); // its level less the crew's

private:
    enum class State
    {
        Idle,
        Load
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_modelRoot)); }
    void OnAwake() override;
    void WhenDestroyed() override;
    Routine UpdateLoad();
    void Clear();

    Handle<SceneObject> _modelRoot;
    StateMachine<State> _stateMachine{State::Idle};
    std::map<int32_t, Ref<const MstDungeonCharaStatusTypeParamRecord>> _cacheLvToParams; // none where nothing is shown
    Ref<const MstDungeonCharaStatusVfxRecord> _current, _request;
    Handle<SceneObject> _effect;
};

} // namespace App
