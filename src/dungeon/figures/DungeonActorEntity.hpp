#pragma once
#include "dungeon/figures/IDungeonActorCtrl.hpp"

#include <array>
#include <memory>

namespace App
{

class DungeonPartyUnitActor;

// A figure and what makes it act.
class DungeonActorEntity
{
public:
    enum class CtrlType : int32_t
    {
        Current,
        Main,
        Sub, // kept, and never asked
        Max
    };

    explicit DungeonActorEntity(DungeonCharaActor* actor) : _actor(actor) {}

    void SetController(CtrlType type, std::unique_ptr<IDungeonActorCtrl> ctrl);
    IDungeonActorCtrl* GetController() const { return _current; }
    template <class T>
    T* GetController() const // none when it is of another kind
    {
        return dynamic_cast<T*>(_current);
    }

    DungeonCharaActor* GetActor() const { return _actor; }
    template <class T>
    T* GetActor() const
    {
        return dynamic_cast<T*>(GetActor());
    }
    DungeonPlayerActor* GetPlayerActor() const;
    DungeonPartyUnitActor* GetPartyUnitActor() const;
    DungeonEnemyActor* GetEnemyActor() const;

    bool IsValid() const; // somebody moves it, or it waits for help
    void Update();
    void UpdateHideAppear(); // of a foe that stands still: it can come out all the same
    void Pause(bool isPaused);
    void Clear(); // the figure ends, too

private:
    void UpdateController();

    Handle<DungeonCharaActor> _actor;
    std::array<std::unique_ptr<IDungeonActorCtrl>, 2> _actorCtrls; // Main and Sub
    IDungeonActorCtrl* _current = nullptr;
    bool _isUpdating = false; // a controller that is cleared by its own step lives until that is over
};

} // namespace App
