/*
 * Runs a web view from loading to closing. Load checks the address and hides the view; the view's
 * callbacks then show the page, an error text or a question to retry, and messages from the page
 * become actions of the game. ShowPage joins what is wanted with whether a system dialog is up.
 * Closing only sets a flag and hides the view, so the finish and error callbacks test that flag
 * first.
 */
#include "platform/web/WebViewWindow.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "core/util/StringDefine.hpp"
#include "core/util/StringExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Platform.hpp"
#include "hub/session/AccountCommands.hpp"
#include "net/WebAddress.hpp"
#include "platform/phone/Device.hpp"
#include "platform/WebViewManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/web.hpp"
#include "ui/input/TouchEffectArea.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WebViewWindow)

namespace
{

void TellNoLink()
{
    // The notice isn't stacked on a system dialog that is already open.
    if (DialogManager::IsExistSystemDialog())
        return;
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    dialog->EnableHeader = false;
    dialog->Message = Message::Get(MstMessageTypeEnum::MsgWebViewDisableAppLink);
    DialogManager::OpenModeless(dialog);
}

std::string WithAutoQuery(const WebAddress& address)
{
    // An existing query is continued: "page?id=1" goes on with "&timestamp=", while plain "page"
    // goes on with "?timestamp=".
    return address.Uri + (address.HasQuery ? "&" : "?") + "timestamp="
        + std::to_string(TimeUtil::ServerTime().UtcTicks()) + "&platform=" + std::string(NameOf(Device::GetPlatform()));
}

} // namespace

void WebViewWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_webView, _customSpinner, _errorText));
    fields.BindOptional(NAMED(_backButton, _forwardButton, _closeButton));
}

void WebViewWindow::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &WebViewWindow::OnBack});
    UIUtil::AddListener(_forwardButton, {this, &WebViewWindow::OnForward});
    UIUtil::AddListener(_closeButton, {this, &WebViewWindow::OnClose});
    UIUtil::SetDisplay(_errorText, false);
    UIUtil::SetDisplay(_customSpinner, false);
    UpdateButtonStatus(true);
    // This push is undone by the pop in WhenDestroyed, so the two have to stay paired.
    if (const auto effects = TouchEffectArea::Instance())
        effects->PushEnableEffect(false);

    _webView->AddUrlScheme(std::string(WebViewDefine::AddUrlScheme));
    _webView->OnPageStarted.Add({this, &WebViewWindow::OnPageStarted});
    _webView->OnPageFinished.Add({this, &WebViewWindow::OnPageFinished});
    _webView->OnPageErrorReceived.Add({this, &WebViewWindow::OnPageErrorReceived});
    _webView->OnShouldClose.Add({this, &WebViewWindow::OnClose});
    _webView->OnMessageReceived.Add({this, &WebViewWindow::OnMessageReceived});
}

void WebViewWindow::WhenDestroyed()
{
    if (const auto effects = TouchEffectArea::Instance())
        effects->PopEnableEffect();
}

void WebViewWindow::Load(Setting setting)
{
    if (!setting.IsValid())
        return;
    _setting = std::move(setting);
    const auto address = WebAddress::Parse(_setting.Uri);
    // An address that can't be parsed is an error at once and nothing loads, whereas an empty one
    // leaves the window as it was.
    _isError = !address;
    if (!address)
        return;
    UpdateButtonStatus(true);
    // Loading again also reopens a window that was closed.
    _isLoadFinished = _isClosed = false;
    // The cookie has to be set before the load, so that the first request can carry it.
    if (!_setting.Cookie.empty())
        SetCookie(_setting.Uri, _setting.Cookie);
    UIUtil::SetDisplay(_customSpinner, _setting.ShowSpinner);
    UIUtil::SetDisplay(_errorText, false);
    ShowPage(false);
    _webView->SetOpenLinksInExternalBrowser(_setting.OpenLinksInExternalBrowser);
    _webView->Load(_setting.DisableAutoQuery ? address->Uri : WithAutoQuery(*address));
}

void WebViewWindow::ShowPage(bool isShown)
{
    // The wish is kept even while a system dialog hides the view, so EachFrame can restore it
    // afterwards.
    _showRequested = isShown;
    if (_webView)
        _webView->Show(isShown && _autoHideStatus == AutoHideStatus::None);
}

// A page lies over everything on a phone; a question of the system has to be seen all the same.
void WebViewWindow::EachFrame()
{
    if (_isClosed)
        return;
    const auto status = DialogManager::IsExistSystemDialog() ? AutoHideStatus::Hide : AutoHideStatus::None;
    // The new status is stored before ShowPage reads it, and the view is touched only when the
    // status changes.
    if (std::exchange(_autoHideStatus, status) != status)
        ShowPage(_showRequested);
}

// ---- from page to page

void WebViewWindow::UpdateButtonStatus(bool forceOff)
{
    const bool canMove = !forceOff && !_ignorePageMove && _webView;
    UIUtil::SetButtonInteractable(_backButton, canMove && _webView->CanGoBack());
    UIUtil::SetButtonInteractable(_forwardButton, canMove && _webView->CanGoForward());
}

void WebViewWindow::SetIgnorePageMove(bool isOn)
{
    _ignorePageMove = isOn;
    // Allowing moves again during a load leaves the buttons off; OnPageFinished turns them on.
    UpdateButtonStatus(!_isLoadFinished);
}

void WebViewWindow::OnBack()
{
    // The exchange stands last, so a tap that is refused for another reason leaves the flag alone.
    // A second tap before the page has finished finds false and does nothing.
    if (_ignorePageMove || !_webView->CanGoBack() || !std::exchange(_isLoadFinished, false))
        return;
    _webView->GoBack();
}

void WebViewWindow::OnForward()
{
    if (_ignorePageMove || !_webView->CanGoForward() || !std::exchange(_isLoadFinished, false))
        return;
    _webView->GoForward();
}

void WebViewWindow::OnClose()
{
    // The window itself stays alive. Its owner learns of the closing through IsClosed.
    _isClosed = true;
    ShowPage(false);
}

void WebViewWindow::OnPageFinished(int64_t statusCode, std::string url)
{
    if (_isClosed) // while it was on its way
        return;
    const bool isSuccess = statusCode == HovWebViewCustom::HttpOk;
    // A page that came with a bad status has finished too, so the player can still go back from
    // it.
    _isLoadFinished = true;
    UIUtil::SetDisplay(_errorText, !isSuccess);
    // The status goes into the note: 404 gives "web-404".
    if (!isSuccess)
        UIUtil::SetText(_errorText,
            StringDefine::WithNote(
                Message::Get(MstMessageTypeEnum::MsgWebViewResponseError), "web-" + std::to_string(statusCode)));
    ShowPage(isSuccess);
    UpdateButtonStatus(false);
    UIUtil::SetDisplay(_customSpinner, false);
    _setting.OnPageFinished(std::move(url), isSuccess);
}

void WebViewWindow::OnPageErrorReceived(int32_t, std::string)
{
    // Further errors are dropped while the first is being asked about, so one failed page doesn't
    // open several dialogs.
    if (_isClosed || std::exchange(_isError, true))
        return;
    UpdateButtonStatus(true);
    ShowPage(false);
    UIUtil::SetDisplay(_customSpinner, false);
    UIUtil::SetDisplay(_errorText, false);
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::System);
    dialog->Title = Message::Get(MstMessageTypeEnum::TitleError);
    dialog->Message = Message::Get(MstMessageTypeEnum::MsgNetworkErrorAsk);
    dialog->SetButtonText(Dialog::ButtonType::Ok, MstMessageTypeEnum::Retry);
    dialog->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Retry);
    // Only here does the player get a way out; otherwise the dialog keeps its default buttons. Any
    // answer but Yes or Ok closes the window.
    if (_setting.EnableRetryCancel)
    {
        dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
        dialog->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    }
    dialog->OnClick = {this, [this](Dialog::ButtonType button)
        { OnClickRetryDialog(button == Dialog::ButtonType::Yes || button == Dialog::ButtonType::Ok); }};
    DialogManager::OpenModeless(dialog);
}

void WebViewWindow::OnClickRetryDialog(bool isRetry)
{
    if (!isRetry)
    {
        OnClose();
        return;
    }
    // Cleared before the reload, or the next failure would be dropped as a repeated one.
    _isError = false;
    ShowPage(true);
    _webView->Reload();
}

// ---- what a page asks of the game

void WebViewWindow::OnMessageReceived(HovWebViewCustom::Message message)
{
    // The address of the page now in the view decides whether its message is obeyed, before the
    // command is even read.
    if (!WebViewManager::MayCommand(_webView->Url()))
        return;
    // Case doesn't matter: "HovraGoWeb" and "hovragoweb" are the same command, and unknown ones
    // are ignored.
    const std::string command = StringExtensions::ToLower(message.Path);
    if (command == "hovragoweb")
        GoWeb(message);
    else if (command == "hovrasnsauth")
        LinkSnsAccount(message);
    else if (command == "hovragogacha")
        GoGacha(message);
}

// The survey's page learns which player comes; no other address does, however much it looks like that one.
void WebViewWindow::GoWeb(const HovWebViewCustom::Message& message)
{
    const std::string prefix = std::string(WebViewDefine::AddUrlScheme) + "://hovragoweb?param=";
    const auto startsWith = [](const std::string& text, const std::string& start)
    { return StringExtensions::ToLower(text).starts_with(StringExtensions::ToLower(start)); };
    const auto row = WebViewManager::GetMstWebParamRecord(MstWebTypeEnum::EnqueteSite);
    const std::string survey = WebViewManager::GetUri(WebViewManager::GetRecordUrl(row, false));
    // Without a known survey address nothing is opened, not even a target that has nothing to do
    // with it.
    if (!startsWith(message.RawMessage, prefix) || survey.empty())
        return;
    // The prefix is 35 characters long in whatever case it came, so everything from the 36th on is
    // the target, any "&" in it included.
    std::string target = WebViewManager::GetUri(message.RawMessage.substr(prefix.size()));
    const auto asked = WebAddress::Parse(target), known = WebAddress::Parse(survey);
    // A matching start alone isn't enough, since a host "abc" is also the start of "abcd". The
    // authorities have to be equal before the player's parameter is added.
    if (startsWith(target, survey) && asked && known && asked->Authority() == known->Authority())
    {
        const std::string param = WebViewManager::GetUrlParam(row, survey);
        // The survey needs a parameter and a login; other targets open without either.
        if (param.empty() || !Hub()->IsLogin)
        {
            TellNoLink();
            return;
        }
        target += param;
    }
    if (!target.empty())
        OpenAddress(target);
}

void WebViewWindow::LinkSnsAccount(const HovWebViewCustom::Message& message)
{
    const auto account = message.Args.find("param");
    if (account == message.Args.end())
        return;
    // An empty account or "0" links nothing, yet the window closes all the same. Only a message
    // without "param" leaves it open.
    if (!account->second.empty() && account->second != "0")
        Hub<AccountCommands>()->SetTwitterAccount(account->second);
    OnClose();
}

void WebViewWindow::GoGacha(const HovWebViewCustom::Message& message)
{
    if (!Hub()->IsLogin)
    {
        TellNoLink();
        return;
    }
    const auto info = WebViewDefine::CustomSchemeInfo::Parse(message.RawMessage);
    // Parse answers Invalid for an id that isn't a number above 0, and the owner then hears
    // nothing.
    if (info.Target == WebViewDefine::TranslateTarget::Gacha)
        _setting.OnReceiveCustomSchemeInfo(info);
}

} // namespace App
