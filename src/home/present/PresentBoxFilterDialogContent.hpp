#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Reply.hpp"
#include "home/present/PresentFilter.hpp"
#include "ui/AppToggle.hpp"

#include <vector>

namespace App
{

// Which kind of presents the player wants to see.
class PresentBoxFilterDialogContent final : public DialogContent
{
public:
    static Reply<std::optional<PresentFilter::Kind>> Ask(PresentFilter::Kind now);
    void Initialize(PresentFilter::Kind now, const Answer<std::optional<PresentFilter::Kind>>& chosen);
    void Click(Dialog::ButtonType type) override;

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_toggles)); }

    std::vector<Handle<AppToggle>> _toggles; // one a kind, in their order
    Answer<std::optional<PresentFilter::Kind>> _chosen;
};

} // namespace App
