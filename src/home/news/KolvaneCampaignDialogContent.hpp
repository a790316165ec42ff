#pragma once
#include "dialogs/DialogContent.hpp"
#include "platform/web/WebViewWindow.hpp"

namespace App
{

// A festival with the next harbour: another game, what it has to say to the player, and the way there.
class KolvaneCampaignDialogContent final : public DialogContent
{
public:
    static Routine ShowCampaign(); // ends when everything is closed again
    void Initialize(Callback<void()> onRequestDispInfo) { _onRequestDispInfo = std::move(onRequestDispInfo); }

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_page, _detailInfoButton, _cancelButton, _entryButton));
    }
    void WhenCreated() override;
    void WhenStarted() override { Run(ShowPage()); }

    Routine ShowPage();
    Routine AskForDetail(); // it comes when this one has closed
    Routine Enter();
    static bool IsValidPeriod();

    Handle<WebViewWindow> _page;
    Handle<AppButton> _detailInfoButton, _cancelButton, _entryButton;
    Callback<void()> _onRequestDispInfo;
    std::string _entryUrl; // the player's own, from the server
};

} // namespace App
