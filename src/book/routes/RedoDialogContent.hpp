#pragma once
#include "book/routes/RedoRoutItemSet.hpp"
#include "dialogs/Dialog.hpp"

namespace App
{

// The answer that counts in a town, and the other one: to look at, or to change places.
class RedoDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    enum class Mode
    {
        Disp,
        Edit // a tap on the other one makes it count
    };
    struct Setting
    {
        RedoDialogContent::Mode Mode = RedoDialogContent::Mode::Disp;
        int64_t WorldLayerId = 0;
        MstDestinyRouteTypeFlags RouteTypeFlags{}; // the one that counts now
    };
    void Initialize(const Setting& setting);
    MstDestinyRouteTypeFlags GetSelectDestinyRoute() const { return _selectedItemSet->CurrentRouteType(); }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_selectedItemSet, _notSelectedItemSet, _cautionText)); }
    void OnTapItem(MstDestinyRouteTypeFlags route);

    Handle<RedoRoutItemSet> _selectedItemSet, _notSelectedItemSet;
    Handle<Label> _cautionText; // that it stays so
};

} // namespace App
