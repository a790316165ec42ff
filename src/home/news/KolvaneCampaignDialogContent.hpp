#pragma once
#include "dialogs/DialogContent.hpp"

namespace App
{

// A festival with the next harbour: another game, and the way there.
class KolvaneCampaignDialogContent final : public DialogContent
{
public:
    static Routine ShowCampaign(); // ends when everything is closed again

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_detailInfoButton, _cancelButton, _entryButton)); }
    void WhenCreated() override;
    void WhenStarted() override { Run(AskEntry()); }

    Routine AskEntry();
    Routine Enter();
    static bool IsValidPeriod();

    Handle<AppButton> _detailInfoButton, _cancelButton, _entryButton;
    std::string _entryUrl; // the player's own, from the server
};

} // namespace App
