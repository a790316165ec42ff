#pragma once
#include "dialogs/DialogContent.hpp"
#include "home/present/PresentFilter.hpp"
#include "ui/AppToggle.hpp"

#include <vector>

namespace App
{

// Which kind of presents the player wants to see.
class PresentBoxFilterDialogContent final : public DialogContent
{
public:
    static Routine Show(PresentFilter::Kind now, Callback<void(PresentFilter::Kind)> onDecide);
    void Initialize(PresentFilter::Kind now, Callback<void(PresentFilter::Kind)> onDecide);
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_toggles)); }

    std::vector<Handle<AppToggle>> _toggles; // one a kind, in their order
    Callback<void(PresentFilter::Kind)> _onDecide;
};

} // namespace App
