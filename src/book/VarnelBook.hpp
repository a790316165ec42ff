#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// The book itself, below the pages: it slides in, opens, turns a leaf and closes as its canvas asks.
class VarnelBook final : public QelComponent
{
public:
    enum class AnimationState
    {
        None,
        VarnelIn,
        KeywordList,
        KeywordListToTop,
        ScenarioList,
        ScenarioListToTop,
        RedoList,
        RedoListToTop,
        CloseLoop,
        QuestResult,
        VarnelOpenIn,
        VarnelOpen
    };

    bool IsReady() const { return _bookAnimation && _bookAnimation->IsReady(); }
    void SetBookVisible(bool isVisible);
    Routine PlayAnimation(AnimationState animState, bool force); // nothing when it was the last one, unless forced
    void SkipAnimation(); // of a book that opens for a result

private:
    void Bind(SceneFields& fields) override;
    Routine OpenBook();

    Handle<ClipPlayer> _rootAnimation, _bookAnimation; // how it lies there; its cover and leaves
    Handle<SceneObject> _openEffect;

    AnimationState _animState{};
    bool _isSkip = false;
};

} // namespace App
