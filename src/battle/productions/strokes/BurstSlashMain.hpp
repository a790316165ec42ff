#pragma once
#include "art/models/AnimEventInfo.hpp"
#include "battle/productions/strokes/BurstSlashNotes.hpp"
#include "engine/Template.hpp"
#include "engine/ui/PointerEvent.hpp"

namespace App
{

class EntityActor;

// A skill whose blows want to be struck in time: everything slows down, and each blow has a ring that closes. Without a
// tap it strikes all the same. The grades can be asked for until the skill is over.
class BurstSlashMain final : public QelComponent, public IPointerDown
{
public:
    static constexpr const char* TemplatePath = "battle/BurstSlashMain";
    enum class State
    {
        Idle,
        Start,
        Loop,
        Out,
        Finish
    };

    void Initialize(const AnimEventInfo& animEventInfo, EntityActor* target);
    BurstSlashNotes::Result GetResult(int32_t index) const; // of that blow; none beyond the last
    bool IsFinish() const;
    void OnPointerDown(PointerEvent& event) override; // anywhere: the earliest open stroke takes it

    // ---- seconds of game time

    float Duration() const { return _duration * _slowScale; } // a ring's approach
    float Great() const { return _great; } // off by less
    float GoodAndGreat() const { return _good + _great; }

private:
    struct PrefabContainer
    {
        Ref<const Template> BurstSlashNotes;
        void Bind(SceneFields& fields) { fields.Bind(NAMED(BurstSlashNotes)); }
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _stateMachine.Update(); }
    float CreateNotes(const AnimEventInfo& animEventInfo, const EntityActor& target); // when the first blow lands
    void SetSlow(bool isSlow);
    bool IsGreat() const;
    bool IsMiss() const;
    bool IsAllFinish() const;
    Routine UpdateStart();
    Routine UpdateLoop();
    Routine UpdateOut();

    PrefabContainer _prefabs;
    Handle<ClipPlayer> _clipPlayer; // of the frame
    float _slowScale = 0.25f;
    float _duration = 2; // real seconds, when it is slow
    float _great = 0.1f, _good = 0.2f; // half a window; the second one begins where the first ends
    float _preTime = 1; // from the slowing down to the first blow

    float _waitTime = 0;
    std::vector<Handle<BurstSlashNotes>> _burstSlashNotesList; // one for each blow, in their order
    Handle<EntityActor> _entityActor;
    bool _isSlow = false;
    StateMachine<State> _stateMachine{State::Idle};
};

} // namespace App
