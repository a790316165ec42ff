#pragma once
#include "core/SingletonComponent.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/message_ids_names.hpp"

namespace App
{

// A short notice over everything, which needs no answer and goes by itself.
//   SimpleInformation::Tell(MstMessageTypeEnum::MsgCopyClipboard);
class SimpleInformation final : public SingletonComponent<SimpleInformation>
{
public:
    static constexpr float DefaultDispTime = 1; // seconds

    static void Tell(const std::string& notice, float seconds = DefaultDispTime); // unless it says nothing
    static void Tell(MstMessageTypeEnum notice, float seconds = DefaultDispTime);
    void SetDispMessage(const std::string& message, float displayTime = DefaultDispTime); // replaces an older one
    static bool IsBusy();
    static void Clear();

private:
    enum class State
    {
        Idle,
        Disp,
        Out
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _message, _animation)); }
    void OnSingletonAwake() override;
    void EachFrame() override { _stateMachine.Update(); }
    void ShowBackKeyRefused();
    Routine UpdateDisp();
    Routine UpdateOut();

    Handle<SceneObject> _root;
    Handle<Label> _message;
    Handle<ClipPlayer> _animation; // "Loop" while it is shown, "Out"
    StateMachine<State> _stateMachine{State::Idle};
    float _dispTime = 0; // left
};

} // namespace App
