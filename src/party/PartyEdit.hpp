#pragma once
#include "crew/info/CharacterInformation.hpp"
#include "engine/Reply.hpp"
#include "gear/information/AccessoryInformation.hpp"
#include "gear/information/SpiritInformation.hpp"
#include "gear/information/WeaponInformation.hpp"
#include "kit/marks/CombineText.hpp"
#include "kit/marks/CommonInfoUpDown.hpp"
#include "kit/skills/DetailWindows.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "party/AttributeCorrelationDiagram.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/CharacterEditSequence.hpp"
#include "party/PartyEditSelectList.hpp"
#include "party/PartyEditWallDefense.hpp"
#include "party/rows/PartyMemberList.hpp"
#include "party/rows/PartySortButtonList.hpp"
#include "ui/CaptureScreenButton.hpp"

#include <array>

namespace App
{

// The player puts parties together: who is in them, what they carry, which spirit protects them. Nothing is changed
// until it is saved; on a run the party belongs to the run, and whoever opened the screen gets it back.
//   co_yield PartyEdit::Show({.QuestInfo = quest}, _root);
class PartyEdit final : public Screen,
                        public IPointerClick,
                        public IEventSystemAutoEdit,
                        public IEventSystemCharaListItem
{
public:
    using Mode = PartyEditMode;
    using Position = MstPartyUnitPositionEnum;

    struct Setting
    {
        PartyEdit::Mode Mode = PartyEdit::Mode::Edit;
        Ref<ClientPartyData> ClientParty; // of a run
        Ref<ClientPartyUnitData> ExtraUnit; // a guest
        Ref<const PartyEditQuestInfo> QuestInfo;
    };

    // On a run with the party as it is now, unless it wasn't changed; elsewhere with none.
    Callback<void(Ref<PartyData>, Ref<ClientPartyData>)> OnClose;

    // Over that screen, which is hidden meanwhile.
    static Routine Show(Setting setting, Handle<SceneObject> below, std::string source = "party/PartyEdit");
    void Initialize(Setting setting);
    static std::string GetPartyErrorMessage(CalcPartyEdit::CheckPartyResultEnum result);

    // ---- for lessons

    Handle<PartyMemberList> GetCurrentMemberList() const { return Row(); } // the party on screen
    Handle<PartyEditSelectList> GetSelectList() const { return _selectList; }
    void CloseCharaList() { CloseSelectList(); }

private:
    static constexpr size_t RowCount = 2; // the one on screen, and the one that comes

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;
    void OnPointerClick(PointerEvent& event) override; // beside everything

    Routine ShowTutorial();
    SnsContents::Data Tell() const; // what goes with a picture of the party
    Routine ExplainWeapons();
    Routine ExplainWeaponList();

    // ---- which parties these are
    EditedPartys TakePartys() const;
    int32_t GetCurrentPartyNo() const; // that the player fights with
    void SetCurrentPartyNo(int32_t partyNo) const;
    AutoEditWindow::InitType GetAutoEditInitType() const;

    // ---- the party on screen
    bool IsRun() const { return _setting.Mode == Mode::Dungeon; }
    bool IsFiveMain() const { return _setting.Mode == Mode::EditFiveMain; }
    Ref<PartyData> Party() const { return _partys->Get(_partyNo); }
    PartyMemberList* Row() const { return _rows[_row]; }
    Ref<const PartyEditQuestInfo> GetQuestInfo(int32_t partyNo) const; // the fight that this party is for
    Ref<SpiritData> GetMainSpirit() const;
    std::optional<MightSetting> GetMightSetting() const;
    int64_t GetMight() const;
    void ShowParty(PartyMemberList* row, int32_t partyNo);
    void Show(); // all of it, after every change
    void ShowNames();
    void ShowMight();
    void ShowOk();
    Routine TurnTo(int32_t partyNo, int way); // the next one slides in; 0: it was chosen by its number
    Routine SlideIn(int way);
    void OnTapPage(int way);
    void OnSwipe(const Swipe& swipe);
    void OnEndPartyName(const std::string& name);

    // ---- who and what
    void OnTapChara(CharacterListItem* card) override;
    void OnTapWeapon(CharacterListItem* card) override { Edit(card, CharacterEditSequence::InitType::Weapon); }
    void OnTapSpirit(CharacterListItem* card) override { Edit(card, CharacterEditSequence::InitType::Spirit); }
    void OnTapAccessory(CharacterListItem* card) override { Edit(card, CharacterEditSequence::InitType::Accessory); }
    void OnTapSpiritSkill(CharacterListItem* card) override;
    void OnTapProtectionAbility(Ref<const MstAbilityRecord> ability) override;
    void Edit(const CharacterListItem* card, CharacterEditSequence::InitType type);
    void ShowSelection();
    void OpenStyleList();
    void OnTapMainSpirit();
    void CloseSelectList();
    Routine Place(Position position, int64_t styleId);
    void OnTapRemove();
    Routine SetMainSpirit(Ref<SpiritData> spirit);
    Routine SwitchSpiritSkill(Position position, std::pair<std::string, std::string> skills);
    Routine EditEquipment(Position position, CharacterEditSequence::InitType type);
    void OnTapAutoEdit();
    void SetAutoEdit(const AutoEditParam& param) override;
    Routine BuildParty(AutoEditParam param);
    void CloseAutoEditWindow() override { _autoEditWindow->Dismiss(false); }

    // ---- all about one of them
    void OnPressChara(CharacterListItem* card) override;
    void OnPressWeapon(CharacterListItem* card) override;
    void OnPressSpirit(CharacterListItem* card) override;
    void OnPressAccessory(CharacterListItem* card) override;
    Routine ShowCharacter(Ref<ClientPartyUnitData> unit, CharacterInformation::Mode mode,
        std::vector<CharacterInformation::ChangeSetting> others);
    void ShowPickedCharacter(const Ref<PlayerStyleData>& style);
    std::vector<CharacterInformation::ChangeSetting> GetMembers() const;
    Routine ShowWeapon(int64_t uniqueIdx);
    Routine ShowSpirit(int64_t uniqueIdx, List<int64_t> others);
    Routine ShowAccessory(int64_t uniqueIdx);

    // ---- to the server, and away
    bool IsChanged() const; // a party, or which of them is the current one
    Reply<bool> Save();
    Reply<bool> CheckAndSave(); // before the player goes on with these parties
    Routine SaveAndGoTo(Way way); // from a window that leads on
    Routine OnTapOk();
    Reply<bool> AskToLeave(); // when something would be lost
    Routine Leave();
    Routine ShowMenu();

    Handle<Canvas> _canvas;
    std::array<Handle<PartyMemberList>, RowCount> _rows;
    Handle<PartyEditSelectList> _selectList;
    Handle<PartySortButtonList> _partyNumberButtons;
    Handle<PartyEditWallDefense> _wallDefense; // whose teams these are; none: the player's parties
    Handle<AttributeCorrelationDiagram> _attributeCorrelationDiagram;
    Handle<DetailWindows> _details;
    Handle<InputField> _partyName;
    Handle<CombineText> _partyNoText;
    Handle<SceneObject> _nullPartyNameButton; // says that the name can be changed
    Handle<Label> _mightText, _title, _questTitle;
    Handle<CommonInfoUpDown> _mightUpDown;
    Handle<CommonMenuObject> _menu;
    Handle<CaptureScreenButton> _captureButton;
    Handle<AppButton> _okButton, _autoEditButton, _dispChangeButton, _nextButton, _lastButton, _whaleButton;
    Handle<Gestures> _swipe;
    Ref<const Template> _characterInformation, _weaponInformation, _spiritInformation, _accessoryInformation,
        _characterEdit, _autoEditWindowSource;

    Setting _setting;
    std::shared_ptr<EditedPartys> _partys;
    int32_t _partyNo = 1;
    size_t _row = 0; // that is on screen
    std::optional<Position> _selected; // the place that is filled next
    bool _isMainSpiritSelected = false, _isRunChanged = false;
    DispStatusType _dispStatusType = DispStatusType::Level;
    Handle<AutoEditWindow> _autoEditWindow;
    std::optional<Way> _chosenWay; // in the side menu
};

} // namespace App
