#pragma once
#include "core/QelComponent.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Over the whole book: a word is known to its end, or all that a Question needs.
class KeywordCutInComplete final : public QelComponent
{
public:
    enum class InitType
    {
        Get,
        Complete
    };
    void SetUp(InitType type);
    Routine WaitForPlayAnimation();

private:
    void Bind(SceneFields& fields) override;

    Handle<Director> _levelMaxDirector, _completeDirector, _director; // the last one is to be played
    Handle<Label> _textLastWord, _textGrowUp;
};

} // namespace App
