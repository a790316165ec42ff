#pragma once
#include "crew/info/CharacterPicture.hpp"
#include "crew/info/CharacterProfilePage.hpp"
#include "crew/info/CharacterSkillPage.hpp"
#include "crew/info/CharacterStatusPage.hpp"
#include "crew/info/FullIllustration.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ui/Canvas.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "hub/party/PartyEditMode.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/EmblemKnightIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "kit/marks/RarityIconList.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// All about somebody: how strong, with which skills, who they are; and ways to what makes them stronger. The player's
// own people and those of others are shown alike; only the player's can be changed: crew/CharacterInformation.json
//   const auto page = Instantiate<CharacterInformation>(Template::Find("crew/CharacterInformation"));
//   page->Initialize({.Unit = member});
//   if (co_await WaitForWindow(_canvas, page)) // something has changed
class CharacterInformation final : public Screen
{
public:
    enum class Mode // which buttons there are
    {
        Edit,
        ExtraUnit,
        List,
        AbilityPanel,
        Other,
        JoinOrder, // somebody whom the player could have
        Recollection // after the service's end: all as it was, and nobody changes any more
    };
    enum class DisplayMode
    {
        Status,
        Skill,
        Profile
    };

    struct ChangeSetting // somebody to whom the player can turn over
    {
        CharacterInformation::Mode Mode = CharacterInformation::Mode::Edit;
        Ref<ClientPartyUnitData> Unit;
    };
    struct Setting : ChangeSetting
    {
        Ref<const PartyEditQuestInfo> QuestInfo; // whose rules count for might
        int SortOrder = 0; // of the canvas
        std::vector<ChangeSetting> ChangeSettingList;
        DisplayMode InitDisplayMode = DisplayMode::Status;
        App::PartyEditMode PartyEditMode = App::PartyEditMode::Edit;
    };

    Callback<void(bool isChanged)> OnClose; // the player wants to go back; whether their data have changed here

    // Before a screen over this one changes the player's people: its owner saves what it has, or the way stays closed.
    Callback<Reply<bool>()> PrepareSubScreen;

    Callback<Routine(int64_t styleId)> ShowModel; // in place of this page; none: not here

    void Initialize(Setting setting);
    void UpdateParam(); // after changes of the player's data

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;
    bool IsIdle() const override { return Screen::IsIdle() && !_skillPage->IsDetailOpen(); }

    const ClientPartyUnitData& Unit() const { return *_setting.Unit; }
    int64_t StyleId() const { return Unit().Style ? Unit().Style->StyleId : 0; }
    void ShowHeader();
    void ShowPages();
    void ShowButtons();
    void SetDisplay(DisplayMode page);
    void UpdateBadges();
    void ChangeDispChara(int step);
    void OnSwipe(const Swipe& swipe);

    Routine ShowPicture();
    Routine ShowIllustration();
    Routine ShowBondRewards();
    Routine ShowStoryList();
    Routine ShowAbilityPanels();
    Routine ShowRarityBreak();
    Routine ShowSubScreen(Callback<Routine()> screen); // in place of this one

    Handle<Canvas> _canvas;
    Handle<Label> _characterName, _styleName, _roleName, _roleEnglishName, _weaponCategoryText;
    Handle<AttributionIcon> _attribution;
    Handle<WeaponTypeIcon> _weaponType;
    Handle<EmblemKnightIcon> _emblemIcon;
    Handle<RarityIconList> _rarityIconList;
    Handle<Label> _partRarityBreakText; // how far the next star has come
    Handle<CharacterPicture> _picture;
    Handle<FullIllustration> _illustration;

    std::vector<Handle<AppToggle>> _tabs; // one a page
    Handle<CharacterStatusPage> _statusPage;
    Handle<CharacterSkillPage> _skillPage;
    Handle<CharacterProfilePage> _profilePage;

    Handle<AppButton> _buttonBack, _buttonStory, _buttonAbilityPanel, _buttonRarityBreak, _buttonBondInfo,
        _button2DFull, _button3D, _buttonNextChara, _buttonBackChara;
    Handle<SceneObject> _bondInfoBadge, _abilityPanelBadge, _rarityBreakBadge;
    Handle<Gestures> _gestures;
    Handle<CaptureScreenButton> _captureButton;

    Setting _setting;
    DisplayMode _currentDisplayMode = DisplayMode::Status;
    int _currentChangeSettingIndex = -1; // of who is shown; -1 for somebody beside the list
    bool _isChange = false;
};

} // namespace App
