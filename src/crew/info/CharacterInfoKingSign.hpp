#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/Coroutine.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Image.hpp"

#include <vector>

namespace App
{

// The sign that somebody has won at the end of a town's story, once to three times: crew/CharacterInfoKingSign.json
class CharacterInfoKingSign final : public QelComponent
{
public:
    void Initialize(const Ref<const Picture>& styleSprite, int level); // from 1 on

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_nullLevel, _styleImage, _kingAnimation));
        fields.BindOptional(NAMED(_animationStartTime, _animationCount));
    }
    void EachFrame() override { _playing.Update(); }
    Routine Play(); // it glows up, and once more

    std::vector<Handle<SceneObject>> _nullLevel; // one a level, of which one is shown
    std::vector<Handle<Image>> _styleImage; // all of them show whose sign it is
    Handle<ClipPlayer> _kingAnimation; // "InOut", "Default"
    float _animationStartTime = 1; // seconds
    int _animationCount = 2;
    Coroutine _playing;
};

} // namespace App
