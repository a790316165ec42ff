#pragma once
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/events/EscapeStepIcons.hpp"

namespace App
{

// How quickly the player was out of a cave, and what feathers and Glims bring there: quest/EscapeRecord.json
class QuestDetailEscape final : public QelComponent
{
public:
    void Initialize(int64_t eventId, int64_t dungeonId, int32_t partyNo);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_rankIcon, _bestTime, _staminaText, _bootsIcons, _spiritBonusRoot, _defaultColor, _maxColor));
    }

    Handle<EscapeRankIcon> _rankIcon;
    Handle<Label> _bestTime, _staminaText;
    std::vector<Handle<EscapeBootsIcon>> _bootsIcons; // one a step
    Handle<SceneObject> _spiritBonusRoot; // hidden without such Glims
    Colour _defaultColor, _maxColor; // of the stamina; the second one when feathers bring no more
};

} // namespace App
