#pragma once
#include "core/StateMachine.hpp"
#include "data/rules/party/CalcPartyEdit.hpp"
#include "dialogs/Dialog.hpp"
#include "dialogs/Screen.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/rows/PartyMemberList.hpp"
#include "party/rows/PartySortButtonList.hpp"

#include <array>

namespace App
{

// How the screen tells whoever opened it that it ends: a component on the object that it was given.
struct IEventSystemPartyEditSequence
{
    virtual ~IEventSystemPartyEditSequence() = default;
    virtual void ClosePartyEdit() = 0;
    virtual void OnTapPartyEditOK() = 0;
};

// Parties are made up here: members, their gear, a spirit, a name. The screen works on copies of all parties and keeps
// a list of those that differ from what is stored; only saving sends them, and only when all of them are in order. On a
// run nothing is sent, and whoever opened the screen gets the party back.
class PartyEdit : public QelComponent, public IEventSystemCharaListItem, public IEventSystemAutoEdit
{
public:
    using Mode = PartyEditMode;
    using ParamType = PartyEditParamType;
    using Position = MstPartyUnitPositionEnum;
    using CheckResult = CalcPartyEdit::CheckPartyResultEnum;
    using Parties = List<Ref<PartyData>>;

    struct Setting
    {
        PartyEditMode Mode = PartyEditMode::Edit;
        PartyEditParamType ParamType = PartyEditParamType::Home;
        Handle<SceneObject> RootCanvas; // below which the windows about members and gear open
        Ref<ClientPartyUnitData> ExtraUnit; // a guest
        Ref<App::ClientPartyData> ClientPartyData; // of the run
        std::optional<PartyEditQuestInfo> QuestInfo; // what the party is made up for
    };

    // Told when the screen closes. On a run it hands back the party; both are none when nothing was changed.
    Callback<void(Ref<PartyData>, Ref<ClientPartyData>)> OnClose;

    virtual void Initialize(const Handle<SceneObject>& parent, const Setting& setting);
    bool IsIdle() const { return _stateMachine.IsState(State::Idle); }
    PartyEditMode GetMode() const { return _setting.Mode; }

    // ---- the parties

    const Parties& LocalParties() const { return _localParties; } // as they are edited
    const Parties& SavePartys() const { return _saveParties; } // those that wait to be saved
    Parties GetValidPartyDatas() const; // those that this screen pages through
    Ref<PartyData> GetLocalPartyData(int64_t partyNo) const;
    Ref<PartyData> GetCurrentLocalPartyData() const { return GetLocalPartyData(_currentPartyNo); }
    PartyMemberList* GetCurrentMemberList() const { return _partyMemberList[_currentListIndex]; } // the row in sight

    virtual int32_t PartyNoMin() const;
    virtual int32_t PartyNoMax() const;
    virtual int32_t GetCurrentPartyNo() const; // as it is stored on the device
    virtual void SetCurrentPartyNo(int32_t partyNo);
    virtual void OnTapPartyNext() { Turn(true); }
    virtual void OnTapPartyBack() { Turn(false); }
    void OnTapPartyButton(const Ref<PartyData>& party);

    // ---- saving

    void AddSaveParty(); // takes the party in sight as its cards show it; after every change
    void UpdateLocalParty(); // forgets gear that the player no longer has
    virtual bool CheckSaveParty() const { return !_saveParties.empty(); }
    virtual bool CheckCurrentParty() const { return GetCurrentPartyNo() != _currentPartyNo; } // another one is in sight
    virtual CheckResult CheckError() const; // of all parties
    virtual Parties GetSavePartys() const { return _saveParties; }
    static std::string GetPartyErrorMessage(CheckResult result);
    void OnTapPartyEditOK(); // checks and saves; the screen stays
    void ClosePartyEdit(); // asks first when something would be lost
    void OnEndPartyName(const std::string& text);

    // ---- members and gear; each ends with AddSaveParty

    virtual void SetCharacter(const PartyMember& member, Position index, bool isDelete = false);
    virtual void SetEquip(const Ref<WeaponData>& weapon, const Ref<SpiritData>& spirit,
        const Ref<AccessoryData>& accessory, const Ref<PlayerStyleData>& target); // none: who is selected
    void SetDisableSpiritSkill(bool flag, Position position);
    virtual void SetPartySpirit(const Ref<SpiritData>& spirit);
    void UpdatePartySpirit(const Ref<SpiritData>& spirit); // shows it only
    void OnSelectSpiritItem(SpiritMemberItem* slot);
    void OpenSpiritInfo(const Ref<SpiritData>& spirit);
    virtual void OnAutoEdit(); // asks what the game may choose
    void SetAutoEdit(const AutoEditParam& param) override; // it makes up the party in sight
    void CloseAutoEditWindow() override;
    void OnTapDispChange(); // what the cards tell
    void SetDispStatusType(DispStatusType type);
    void ClearSelectItem();
    void UpdateAllPartyMemberList(); // after changes made elsewhere
    virtual void UpdateDispData();
    virtual void UpdateDispMight();

    virtual CharacterListItem* GetCharaListItem(const CharaData* chara) const;
    virtual PartyMemberList* GetMemberList(const CharacterListItem* card) const;
    virtual CharacterListItem* GetEquipCharaTargetSpirit(const SpiritData* spirit) const;
    virtual SpiritMemberItem* GetSameSpiritMemberItem(const SpiritData* spirit) const;

    void OnTapChara(CharacterListItem* card) override;
    void OnTapSpiritSkill(CharacterListItem* card) override;
    // Their windows open here.
    void OnPressChara(CharacterListItem*) override {}
    void OnTapWeapon(CharacterListItem*) override {}
    void OnPressWeapon(CharacterListItem* card) override;
    void OnTapAccessory(CharacterListItem*) override {}
    void OnPressAccessory(CharacterListItem* card) override;
    void OnTapSpirit(CharacterListItem*) override {}
    void OnPressSpirit(CharacterListItem* card) override;
    void OnTapProtectionAbility(Ref<const MstAbilityRecord>) override {}

protected:
    enum class State
    {
        Init, // the rows are filled around the current party
        Wait, // for their pictures
        Idle,
        SaveParty,
        ChangeParty, // the next row slides in
        ShowDialog,
        ShowInfo, // about a piece of gear
        AutoEdit,
        CommonMenu,
        Translate // it ends
    };
    static constexpr size_t ListNum = 3; // rows: the one in sight and its neighbours

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    void WhenEnabled() override;
    void WhenDisabled() override { _backKey.Pop(this); }

    Routine UpdateInit();
    Routine UpdateWait();
    Routine UpdateIdle();
    virtual Routine UpdateSaveParty();
    Routine UpdateChangeParty();
    Routine UpdateShowDialog();
    Routine UpdateCommonMenu();

    void ShowDialog(const Ref<Dialog::Setting>& dialog); // in Idle alone; then `_nextState`
    void AddSaveParty(const Ref<PartyData>& party);
    bool IsSameParty(const PartyData* party, const PartyData* stored) const;
    void Leave(std::optional<SceneDefine::StaticScene> scene); // none: back to whoever opened it
    void AskToLeave(std::optional<SceneDefine::StaticScene> scene);
    void OpenCommonMenu();

    Handle<SceneObject> _parent;
    Setting _setting;
    StateMachine<State> _stateMachine{State::Init};
    State _nextState = State::Idle, _endState = State::Idle; // after a dialog; after a successful save
    Parties _localParties, _saveParties;
    int32_t _currentPartyNo = 0;
    Position _selectListIndex{}; // who is selected
    DispStatusType _dispStatusType = DispStatusType::Max;

private:
    void Turn(bool isForward);
    int32_t Neighbour(int32_t steps) const; // after the last party comes the first one
    void FillRow(size_t slot, int32_t partyNo);
    bool IsAllMemberListReady() const;
    void SetUpCommonMenu();
    template <class Window>
    Window* OpenInfo(const Ref<const Template>& source); // none unless idle
    void CloseInfo(bool isChanged);

    Ref<const Template> _autoEditPrefab;
    Handle<AutoEditWindow> _autoEditWindow; // hidden while it isn't needed
    Ref<const Template> _memberListPrefab, _weaponInformation, _spiritInformation, _accessoryInformation;
    Handle<SceneObject> _information; // the one that is open
    Handle<SceneObject> _listRoot;
    Handle<AppButton> _okButton, _nextButton, _backButton, _dispChangeButton, _autoEditButton;
    Handle<Label> _mightText;
    Handle<InputField> _partyNameField;
    Handle<PartySortButtonList> _partySortButtonList;
    Handle<CommonMenuObject> _commonMenu;

    std::array<Handle<PartyMemberList>, ListNum> _partyMemberList;
    size_t _currentListIndex = 1;
    float _scrollWidth = 1440; // from row to row
    bool _isInit = false, _isForward = true;
    Ref<Dialog::Setting> _dialogSetting;
    Ref<PartyData> _saveCurrentParty; // on a run: what it became
    BackKeyUtil _backKey;
};

} // namespace App
