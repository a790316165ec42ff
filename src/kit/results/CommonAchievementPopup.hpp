#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/icons/ContributionRankIcon.hpp"

namespace App
{

// Something was reached, such as a rank: a slip of paper that comes and goes.
class CommonAchievementPopup final : public QelComponent
{
public:
    struct Setting
    {
        int64_t StyleId = 0; // whose face is shown, if any
        std::string Message;
        MstContributionRankEnum ContributionRank{};
    };

    // The player has got from one total of points to another: the event's guide has a word on the rank that this has
    // brought. No message unless there is a new one.
    static Setting OfContribution(const MstContributionEventRecord* event, int64_t pointsBefore, int64_t points);

    Routine Play(Setting setting); // to its end; nothing without a message
    void PlayIn(const Setting& setting);
    void PlayOut();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textMessage, _iconChara, _anim, _iconRank)); }
    void Setup(const Setting& setting);

    Handle<Label> _textMessage;
    Handle<CharacterIcon> _iconChara;
    Handle<ClipPlayer> _anim; // "Default" or "In_Delay", then "Out"
    Handle<ContributionRankIcon> _iconRank;
    bool _isShown = false;
};

} // namespace App
