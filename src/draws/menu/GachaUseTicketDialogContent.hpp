#pragma once
#include "dialogs/Dialog.hpp"
#include "kit/items/ItemView.hpp"

namespace App
{

// Asks for the ticket of a draw: one of them, whether it draws once or ten times.
class GachaUseTicketDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    void Initialize(int64_t ticketId, int64_t ticketNum);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_message, _tickets)); }

    Handle<Label> _message;
    Handle<ItemView> _tickets; // before and afterwards
};

} // namespace App
