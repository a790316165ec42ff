#pragma once
#include "art/living/DisplayOffsetLoader.hpp"
#include "camp/cooking/CampCookingChara.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The dish, across the screen: before it is served, and when the pot is empty.
class CampCookingTitleCutin final : public QelComponent
{
public:
    void PlayCookingStart(std::string foodName);
    Routine WaitCookingEnd();
    void SetDisplay(bool onOff);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_root, _title, _food, _anim)); }
    void WhenCreated() override { SetDisplay(false); }
    void Show(const Text& title, const Text& food);

    Handle<SceneObject> _root;
    Handle<Label> _title, _food;
    Handle<ClipPlayer> _anim; // "Default", "In"
    std::string _foodName;
};

// Two have cooked; each says what they think of it, and comes a little closer: camp/CookingEpisode.json
class CampCookingEpisodeWindow final : public QelComponent
{
public:
    using CookingCharaData = CampCookingCharaLayout::CookingCharaData;
    struct Setting
    {
        int64_t CookingId = 0;
        std::string CookingTitle; // the dish
        std::vector<CookingCharaData> CharaDatas; // of two, in the order in which they were chosen
    };

    Routine StartIn(Setting setting); // ends with all that was said and eaten

    // Time stands still for a picture.
    void Pause();
    void Resume();

    static VoiceMap::BundleCharaCue GetVoiceCueId(const MstCampCookingCharaInfoRecord* charaInfo); // as they like it

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;

    Routine PlayCook(size_t index);
    Routine PlayBondUp(size_t index);
    Routine WaitEpisode(bool isFirst, float offsetY, size_t index, Ref<const MstCampCookingEpisodeRecord> episode);
    Routine TypeText(std::string text);
    Routine WaitPageFeed();
    Routine WaitTapOrTime(float duration);
    void EnableTap(bool onOff);

    Handle<SceneObject> _pageFeed, _window, _objCookingName;
    Handle<Label> _episodeText, _charaName, _cookingName;
    Handle<AppButton> _buttonScreen;
    Handle<ClipPlayer> _cookingNameAnim; // "Default", "Out"
    Handle<CampCookingTitleCutin> _titleCutin;
    Handle<CampCookingCharaLayout> _charaLayout;

    Setting _setting;
    DisplayOffsetLoader _offsets;
    bool _tapScreen = false, _tapEnable = false; // a tap that nobody has used yet; taps count
    std::optional<float> _timeScale; // while time stands still
};

} // namespace App
