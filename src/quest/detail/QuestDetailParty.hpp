#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The party that goes, and the player's other ones beside it.
class QuestDetailParty final : public QelComponent
{
public:
    void SetButtons(bool isOn) { (void)isOn; } // the ways to other parties, and the members // to come
    void SetPartyListButton(bool isOn) { (void)isOn; }
    AppButton* GetPartyButton() const { return _partyListButton; }

private:
    Handle<AppButton> _partyListButton;
};

} // namespace App
