#pragma once
#include "audio/IAudioStatus.hpp"
#include "drama/file/DramaCommands.hpp"
#include "engine/Tween.hpp"
#include "engine/ui/Label.hpp"
#include "ui/text/FontTagResolver.hpp"

#include <optional>

namespace App
{

// The part of a panel that speaks: its lines rise into their places one after the other.
class DramaCutInTalk final : public Component
{
public:
    void Setup(const DramaCommandCutIn& command);
    Routine Show(bool forceSkip); // ends with the voice

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_multiLineTexts, _singleLineText));
        fields.BindOptional(NAMED(_offsetDistance));
    }
    Routine ShowMessage(Handle<Label> text, std::string line);
    void SetShare(float share); // of the way of the line that appears

    std::vector<Handle<Label>> _multiLineTexts;
    Handle<Label> _singleLineText; // for a message without breaks
    float _offsetDistance = 20; // from which lines rise

    std::optional<FontTagResolver> _resolver; // none until there is something to say
    std::string _voiceCueName;
    Colour _messageColor;
    float _fadeDuration = 0, _lineInterval = 0; // seconds
    Handle<Tween> _tween;
    Handle<Label> _appearing;
    Vector3 _appearingPlace;
};

} // namespace App
