#pragma once
#include "audio/CueMaps.hpp"
#include "book/words/WordLook.hpp"
#include "core/QelComponent.hpp"
#include "core/StateMachine.hpp"
#include "records/user/progress.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class IAudioStatus;

// A word on a page of the record book. It stands there sharp, or is seen through the paper while another page is read.
class BookWord : public QelComponent
{
public:
    using OnTap = Callback<void(Ref<const KeywordData>)>;

    bool IsReady() const; // or nobody can see it
    const Ref<const KeywordData>& GetKeywordData() const { return _keywordData; }
    int64_t GetKeywordId() const { return _keywordData ? _keywordData->KeywordId : 0; }
    Handle<SceneObject> GetParent() const { return _parent; }

    void PlayAnimation(std::string_view stateName); // "ToDef": sharp; "ToDoF": through the paper
    void PlayLoopAnimation(std::string_view stateName);

protected:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Animation,
        GetAnimation
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    virtual const WordLook& Look() const = 0; // the one it has now
    virtual Routine UpdateWait() = 0;
    virtual void UpdateIdle() { AdjustLine(); }
    virtual Routine UpdateAnimation() = 0;
    virtual void AdjustSquare() = 0;
    virtual void AdjustLine() = 0;
    const SceneObject* Page() const { return _parent ? _parent->Parent() : nullptr; }
    void Sway(); // a little, each at its own pace
    void PlayGetSound(SeMap::BundleCue cue);
    void StopGetSound();

    Handle<SceneObject> _parent;
    Ref<const KeywordData> _keywordData;
    OnTap _callback;
    std::string _animationStateName; // that was asked for
    bool _isDoF = false, _isButtonEnabled = true;

    Handle<SceneObject> _root;
    Handle<AppButton> _button;
    Handle<ClipPlayer> _rootAnimation;
    StateMachine<State> _stateMachine{State::Init};

private:
    Routine UpdateInit();
    void OnTapItem();

    Ref<IAudioStatus> _audioStatus;
};

} // namespace App
