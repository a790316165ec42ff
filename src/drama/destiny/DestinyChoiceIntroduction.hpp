/*
 * Declares the opening part and its state. Play takes the two skip flags and prepares the words,
 * the marks of the timeline read those flags while it runs, and FadeIn is a separate step for the
 * owner.
 */
#pragma once
#include "drama/destiny/DestinyChoiceDestinyWordControl.hpp"
#include "engine/sequence/Director.hpp"
#include "engine/ui/Image.hpp"

namespace App
{

// Both doors appear, and on them the words that the player has found for each.
class DestinyChoiceIntroduction final : public DestinyChoicePart
{
public:
    using KeywordSetting = DestinyChoicePlayParameter::KeywordSetting;

    Routine Play(Ref<const DestinyChoicePlayParameter> parameter, bool isSkip, bool isSkipRetry);
    // Only makes OnMark ignore the marks from now on; the director goes on, and Play still waits
    // for its end.
    void Skip() { _isSkip = true; }
    Routine FadeIn(); // out of the dark

private:
    using Words = std::vector<Handle<DestinyChoiceDestinyWordControl>>;

    void Bind(SceneFields& fields) override;
    void OnMark(const SequenceMark& mark);
    void GoToEnd();
    void InitTrack();
    void SetupTrack(int number, KeywordSetting::KeywordStatus status, bool isForceHide);
    static void SetKeywordText(
        const Words& words, MstDestinyRouteTypeFlags route, const std::vector<KeywordSetting>& keywords);
    static void SetKeywordTextWorldLayerZero(
        const Words& words, MstDestinyRouteTypeFlags route, const std::vector<KeywordSetting>& keywords);
    // Needs _black, which is bound as optional and may be absent; GoToEnd and FadeIn check it
    // before they use this.
    void SetBlack(Colour colour) { _black->Tint = colour; }

    Words _routeAKeywordCtrls, _routeBKeywordCtrls; // three each
    Handle<SceneObject> _destinyChoiceIntroductionText;
    std::vector<Handle<SceneObject>> _deathVisionObjects; // what is at stake
    Handle<Image> _black;
    Handle<Director> _director;
    // The first silences the marks, the second lets mark 10 jump to the end.
    bool _isSkip = false, _isSkipRetry = false;
};

} // namespace App
