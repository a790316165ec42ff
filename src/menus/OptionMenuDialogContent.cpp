/*
 * Runs the options dialog, from filling its rows to saving them and telling the server. Setup
 * keeps the settings as they were at opening and fills each page; the rows' callbacks then write
 * into GameSetting or AppPrefs. Ok starts Leave, which may ask about a reboot, saves on the
 * device, sends what differs from the opening state and closes the dialog. Changes to the text
 * speed and fast-forward stay on the device, because they live in AppPrefs and aren't part of the
 * comparison.
 */
#include "menus/OptionMenuDialogContent.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/Question.hpp"
#include "dialogs/Screen.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/home/HomeState.hpp"
#include "hub/session/AccountCommands.hpp"
#include "hub/session/AssetUpkeep.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/drama_stage.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/settings.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"
#include "storage/GameSetting.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(OptionMenuDialogContent)

namespace
{

constexpr float DefaultVolume = 0.7f;

} // namespace

void OptionMenuDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabs, _pages, _spec, _publicity, _wdBackground, _soundOptionMenu, _textSpeed, _pressFastForward,
        _dramaOptionResetButton, _weaponDismantleOptionMenu, _notices, _cover));
}

Routine OptionMenuDialogContent::Show(const Setting& setting)
{
    const auto dialog =
        MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::Setting), "menus/OptionMenuDialogContent");
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<OptionMenuDialogContent>(setting);
    return DialogManager::OpenModal(dialog);
}

// ---- pages

void OptionMenuDialogContent::WhenCreated()
{
    for (const auto& tab : _tabs)
        UIUtil::AddListener(tab, {this, &OptionMenuDialogContent::ShowPage});
    // Ties a question to the reset that follows a yes. What it returns starts the routine only
    // when called, so nothing is asked while the buttons are being set up.
    const auto askReset = [this](MstMessageTypeEnum question, void (OptionMenuDialogContent::*reset)())
    { return [this, question, reset] { return AskReset(question, {this, reset}); }; };
    OnTap(_dramaOptionResetButton,
        {this, askReset(MstMessageTypeEnum::DramaOptionDefaultCaution, &OptionMenuDialogContent::ResetDrama)});
    // This callback returns nothing, so the routine is handed to Do to be run.
    _soundOptionMenu->OnTapDefault = {this,
        [this, ask = askReset(MstMessageTypeEnum::VolumeDefaultCaution, &OptionMenuDialogContent::ResetSound)]
        { Do({this, ask}); }};
    _weaponDismantleOptionMenu->OnTapDefaultButton = {this,
        [this,
            ask = askReset(MstMessageTypeEnum::WeaponDismantleDefaultCaution,
                &OptionMenuDialogContent::ResetWeaponDismantle)] { Do({this, ask}); }};
}

void OptionMenuDialogContent::ShowPage(bool)
{
    // All pages are set from their tabs, whichever tab called, so _tabs and _pages have to keep
    // the same order.
    for (size_t i = 0; i < PageCount; ++i)
        UIUtil::SetDisplay(_pages[i], _tabs[i]->IsOn());
    _isNewPage = true;
}

void OptionMenuDialogContent::EachFrame()
{
    DialogContent::EachFrame();
    // The order of the tests matters. The flag is cleared only once the dialog is idle, so a page
    // change during opening isn't lost; it is cleared before the tab is looked at, so another page
    // uses it up too.
    if (IsIdle() && std::exchange(_isNewPage, false) && _tabs[WeaponDismantle]->IsOn()) // the dialog has opened
        Do({this, []
            {
                return TutorialManager::ShowImageIfNeeded(MstTutorialSceneTypeEnum::WeaponAutoDismantleOption,
                    MstTutorialTypeEnum::WeaponAutoDismantleOptionIntroduction);
            }});
}

void OptionMenuDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    // Ok must not close the dialog by itself: Leave may still be refused, and closes it with
    // ForceClose when done.
    parentDialog->SetAutoClose(false);
    // Taken before the rows are set up, as the state that IsChange compares with on leaving.
    _defaultOptionData = GameSetting::GetOptionData();
    SetUpSystemOption();
    _soundOptionMenu->Initialize();
    SetUpDramaOption();
    _weaponDismantleOptionMenu->Initialize();
    SetUpFlag(_notices[0], MstOptionFlags::NotificationOperator);
    SetUpFlag(_notices[1], MstOptionFlags::NotificationStamina);
    SetUpFlag(_notices[2], MstOptionFlags::NotificationEvent);
}

void OptionMenuDialogContent::Initialize(const Setting& setting)
{
    _onComplete = setting.OnComplete;
    if (setting.OpenMode != Setting::Mode::Dismantle)
        return;
    _tabs[WeaponDismantle]->SetIsOn(true);
    // When opened for dismantling, the dialog stays on that page, as the other tabs can't be
    // pressed.
    for (size_t i = 0; i < PageCount; ++i)
        _tabs[i]->Interactable = i == WeaponDismantle;
}

void OptionMenuDialogContent::SetUpSystemOption()
{
    _spec->Initialize(int(GameSetting::GraphicSpec), Message::Get(MstMessageTypeEnum::SpecChange),
        Message::Get(MstMessageTypeEnum::MsgSpecChange), int(ValuesOf<OptionData::Graphic>().size()), true);
    // Always stands where other callbacks name this, and the lambda uses nothing of the dialog.
    _spec->OnChangeInt = {Always, [](int value) { GameSetting::GraphicSpec = OptionData::Graphic(value); }};
    SetUpFlag(_publicity[0], MstOptionFlags::PublicTwitterAccount);
    SetUpFlag(_publicity[1], MstOptionFlags::PublicTwitterHashTag);
    SetUpFlag(_publicity[2], MstOptionFlags::PublicFriendSearch);
    SetUpFlag(_publicity[3], MstOptionFlags::EnableTweetFriendCode);
    _wdBackground->Initialize(int(GameSetting::WdHomeBg), Message::Get(MstMessageTypeEnum::WdHomeBgOption),
        Message::Get(MstMessageTypeEnum::MsgWdHomeBgOption), int(ValuesOf<OptionData::WDHomeBgType>().size()), false);
    _wdBackground->OnChangeInt = {Always, [](int value) { GameSetting::WdHomeBg = OptionData::WDHomeBgType(value); }};
}

void OptionMenuDialogContent::SetUpDramaOption()
{
    const auto speeds = Master().Get<MstDramaOptionTextSpeedRecord>();
    // Rows with an id of 0 or less aren't choices: ids 0, 1, 2 and 3 give a count of 3.
    const auto speedCount = std::ranges::count_if(speeds, [](const auto& speed) { return speed.Id > 0; });
    _textSpeed->Initialize(AppPrefs::GetDramaTextSpeedIndex(),
        Message::Get(MstMessageTypeEnum::DramaTextSpeedIndexOption),
        Message::Get(MstMessageTypeEnum::MsgDramaTextSpeedIndexOption), int(speedCount), false);
    _textSpeed->OnChangeInt = {Always, [](int value) { AppPrefs::SetDramaTextSpeedIndex(value); }};
    _pressFastForward->Initialize(AppPrefs::GetDramaFastForwardByLongTapScreen(),
        Message::Get(MstMessageTypeEnum::DramaLongTapFastForwardOption),
        Message::Get(MstMessageTypeEnum::MsgDramaLongTapFastForwardOption));
    _pressFastForward->OnChangeBool = {Always, [](bool value) { AppPrefs::SetDramaFastForwardByLongTapScreen(value); }};
}

void OptionMenuDialogContent::SetUpFlag(OptionMenuItemFormat* row, MstOptionFlags flag)
{
    // A flag without a record still gets a working row, with empty texts.
    const auto text =
        Master().Get<MstOptionParamRecord>().Find([flag](const auto& param) { return param.Option == flag; });
    row->Initialize(GameSetting::IsOn(flag), text ? text->Title : "", text ? text->Description : "");
    row->OnChangeBool = {Always, [flag](bool value) { GameSetting::SetFlag(flag, value); }};
}

// ---- back to how it was at first

Routine OptionMenuDialogContent::AskReset(MstMessageTypeEnum question, Callback<void()> reset)
{
    if (co_await DialogManager::OpenQuestion(Message::Get(MstMessageTypeEnum::ConfirmWindow), Message::Get(question)))
        reset();
}

void OptionMenuDialogContent::ResetSound()
{
    GameSetting::SetVolume(DefaultVolume);
    GameSetting::ApplyVolume();
    // Filled again so that the page shows the volume just set.
    _soundOptionMenu->Initialize();
}

void OptionMenuDialogContent::ResetDrama()
{
    AppPrefs::DeleteDramaTextSpeedIndex();
    AppPrefs::DeleteDramaFastForwardByLongTapScreen();
    AppPrefs::Save();
    // With the stored values gone, the getters are read anew and the rows show what they give
    // without them.
    SetUpDramaOption();
}

// ---- leaving

void OptionMenuDialogContent::Click(Dialog::ButtonType type)
{
    if (type == Dialog::ButtonType::Ok)
        Do({this, &OptionMenuDialogContent::Leave});
}

// The reboot question comes before anything is saved, so a refusal leaves the dialog open and the
// stored settings as they were. After that the dialog closes whether or not the sending worked.
Routine OptionMenuDialogContent::Leave()
{
    const bool needsReboot = _spec->NeedReboot();
    if (needsReboot && !co_await AskReboot())
        co_return;

    Save();
    const auto layers = _weaponDismantleOptionMenu->GetChangeRarityLayerList();
    const auto data = GameSetting::GetOptionData();
    // If neither the options nor the dismantle layers changed, nothing is sent and isSaved is
    // false.
    const bool isSaved = (IsChange(*data) || !layers.empty()) && co_await Send(data, layers);
    _onComplete();
    _parentDialog->ForceClose();
    // A restart needs the server to have taken the profile; otherwise the shader cache is kept and
    // the player stays where they are.
    if (needsReboot && isSaved)
    {
        AssetUpkeep::DeleteShaderCache(MstCommonSettingTypeEnum::ShaderCacheClearByQualityChanged);
        Screen::GoTo(SceneDefine::StaticScene::Title);
    }
}

// A no takes the change back.
Reply<bool> OptionMenuDialogContent::AskReboot()
{
    const std::string changed = "「" + _spec->GetTitle() + "」";
    const auto pressed = co_await DialogManager::Ask(
        MakeQuestion(MstMessageTypeEnum::ConfirmWindow, Message::Get(MstMessageTypeEnum::RebootCaution, {changed}),
            MstMessageTypeEnum::Reboot, MstMessageTypeEnum::Cancel));
    // No puts the row back to its former value. Any answer other than Yes returns false, which
    // stops Leave.
    if (pressed == Dialog::ButtonType::No)
        _spec->ResetDefault();
    co_return pressed == Dialog::ButtonType::Yes;
}

void OptionMenuDialogContent::Save()
{
    // The rows go first, so that whatever they write into GameSetting and AppPrefs is there when
    // those two are stored below.
    for (const auto& row : {_spec, _wdBackground, _textSpeed, _pressFastForward})
        row->Save();
    for (const auto& row : _publicity)
        row->Save();
    for (const auto& row : _notices)
        row->Save();
    GameSetting::Save();
    AppPrefs::Save();
}

bool OptionMenuDialogContent::IsChange(const OptionData& data) const
{
    const auto all = [](const OptionData& option)
    {
        // The tuples compare field by field. A new option has to be added here, or a change to it
        // alone would never be sent.
        return std::tie(option.GraphicSpec, option.WDHomeBg, option.OptionFlag, option.BgmVolume, option.AmbVolume,
            option.SeVolume, option.VoiceVolume);
    };
    return all(data) != all(*_defaultOptionData);
}

// Sends the dismantle layers, if there are any, and then the profile, even when the first request
// failed. One message at the end tells of a failure, with the later code replacing the earlier.
// The result speaks for the profile alone: if the layers fail and the profile succeeds, the player
// sees the message and the answer is still true.
Reply<bool> OptionMenuDialogContent::Send(Ref<OptionData> data, Map<int64_t, int64_t> layers)
{
    // The options go into a copy, so that the user data held here isn't altered by a request that
    // may fail.
    const Ref<ProfileData> profile = Clone(Hub()->User().Profile);
    profile->OptionData = data;
    int32_t failure = 0;
    const auto keepFailure = [&failure](const auto& response)
    {
        // A missing response leaves failure at 0, so no message is shown for it here.
        if (response && !IsSuccess(response))
            failure = response->ResCode;
    };
    UIUtil::SetDisplay(_cover, true);
    if (!layers.empty())
        keepFailure(co_await Hub<HomeState>()->SendSetWeaponAutoDismantleSetting(layers));
    const auto response = co_await Hub<AccountCommands>()->SendSetProfileData(profile);
    keepFailure(response);
    // The cover goes before the failure message, which the player has to be able to close.
    UIUtil::SetDisplay(_cover, false);
    if (failure > 0)
        co_yield DialogManager::TellFailure(failure);
    co_return IsSuccess(response);
}

} // namespace App
