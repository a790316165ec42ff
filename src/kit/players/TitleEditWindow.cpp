/*
 * Lets the player try on titles from a list and settle on one, and shows the text of a single
 * title in a second, smaller window. A tap in the list only fills the selected title and its text;
 * Decide makes it the window's current one, and Leave sends that to the server if it differs from
 * the one in the profile. So _currentTitleId may run ahead of the profile for as long as the
 * window is open.
 */
#include "kit/players/TitleEditWindow.hpp"

#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/OpenWindow.hpp"
#include "hub/home/HomeState.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(TitleEditWindow)
HOVRA_COMPONENT(TitleInfoWindow)

namespace
{

// 0 stands for no title, and also for a profile that isn't there yet.
int64_t GetWornTitleId()
{
    const auto& profile = Hub()->User().Profile;
    return profile ? profile->TitleId : 0;
}

} // namespace

Routine TitleEditWindow::Show(Handle<SceneObject> parent)
{
    const Handle<TitleEditWindow> window =
        Instantiate<TitleEditWindow>(Template::Find("profile/TitleEditWindow"), parent);
    // Leave calls this at its end; destroying the object is what closes the window.
    window->Initialize({window, [window] { window->GetSceneObject()->Destroy(); }});
    co_yield WaitUntilClosed(window);
}

void TitleEditWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_currentTitle, _settingTitle, _settingText, _titleList, _buttonBack, _buttonDecide));
}

void TitleEditWindow::WhenCreated()
{
    _titleList->OnSelect = {this, &TitleEditWindow::OnSelect};
    UIUtil::AddListener(_buttonBack, {this, &TitleEditWindow::OnTapBack});
    OnTap(_buttonDecide, {this, &TitleEditWindow::Decide});
}

void TitleEditWindow::Initialize(const Callback<void()>& onTapBackButton)
{
    _onTapBackButton = onTapBackButton;
    _titleList->Initialize();
    SetCurrentTitle(GetWornTitleId());
    // Emptied first, because OnSelect writes a text only if the title exists; a player who wears
    // none would otherwise see what the layout holds.
    UIUtil::SetText(_settingText, "");
    // Goes through the list, so that the row is marked and OnSelect fills the selected title here.
    // The list must have been initialized by then.
    _titleList->OnTap(GetWornTitleId());
}

void TitleEditWindow::SetCurrentTitle(int64_t titleId)
{
    // The exchange stores the new id and compares the old one in a single step: from 5 to 8 the
    // icon changes, and a second 8 returns at once.
    if (titleId == std::exchange(_currentTitleId, titleId))
        return;
    _currentTitle->SetTitleAnyChanged(titleId);
}

void TitleEditWindow::OnSelect(int64_t titleId)
{
    _settingTitle->SetTitleAnyChanged(titleId);
    if (const auto& title = _settingTitle->TitleRecord())
        UIUtil::SetText(_settingText, title->Text);
}

// Nothing is sent here. No title, or the one that is current already, ends it without a notice.
Routine TitleEditWindow::Decide()
{
    const auto title = _settingTitle->TitleRecord();
    if (!title || title->Id == _currentTitleId)
        co_return;
    SetCurrentTitle(title->Id);
    co_yield DialogManager::OpenNotice(
        Message::Get(MstMessageTypeEnum::ChangeCompleted), Message::Get(MstMessageTypeEnum::MsgChangeTitleItem));
}

void TitleEditWindow::OnTapBack() { Do({this, &TitleEditWindow::Leave}); }

// Compares with the profile, not with what was tapped: worn 3, decided 7 sends 7, but deciding 7
// and then 3 again sends nothing.
Routine TitleEditWindow::Leave()
{
    if (_currentTitleId != GetWornTitleId())
    {
        const auto answer = co_await Hub<HomeState>()->SendTitleId(_currentTitleId);
        if (!IsSuccess(answer))
        {
            co_yield DialogManager::TellFailure(answer);
            // With both ids equal again, the next tap on back skips the sending and goes straight
            // to closing.
            SetCurrentTitle(GetWornTitleId()); // so that the player can leave
            co_return;
        }
    }
    // Comes last, since the callback that Show gives destroys this window.
    _onTapBackButton();
}

// ---- one title

void TitleInfoWindow::WhenCreated() { UIUtil::AddListener(_touchBlock, {this, &TitleInfoWindow::OnTapBack}); }

void TitleInfoWindow::Initialize(int64_t titleId, const Callback<void()>& onClose)
{
    _onClose = onClose;
    // The icon has to get its id first: setting it looks up the record that is read next.
    _titleIcon->SetTitleAnyChanged(titleId);
    if (const auto& title = _titleIcon->TitleRecord())
        UIUtil::SetText(_itemDescriptionText, title->Text);
}

} // namespace App
