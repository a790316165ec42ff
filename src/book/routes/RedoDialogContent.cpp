/*
 * Fills one set with the answer that counts and a second, inactive one with its opposite, and
 * trades the two on a tap. The selected set alone holds the choice that GetSelectDestinyRoute
 * returns.
 */
#include "book/routes/RedoDialogContent.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RedoDialogContent)

void RedoDialogContent::Initialize(const Setting& setting)
{
    RedoRoutItemSet::Setting route{.WorldLayer = Master().Get<MstWorldLayerRecord>().Get(setting.WorldLayerId),
        .RouteType = setting.RouteTypeFlags,
        .IsActive = true,
        .IsButtonEnabled = setting.Mode == Mode::Edit};
    _selectedItemSet->Initialize(route, {this, &RedoDialogContent::OnTapItem});
    route.RouteType = RedoRouteItem::Other(setting.RouteTypeFlags);
    route.IsActive = false;
    _notSelectedItemSet->Initialize(route, {this, &RedoDialogContent::OnTapItem});
    UIUtil::SetDisplay(_cautionText, setting.Mode == Mode::Disp);
}

void RedoDialogContent::OnTapItem(MstDestinyRouteTypeFlags route)
{
    // Being active belongs to the set, so only the answers trade places; a tap on the one that
    // counts changes nothing.
    _selectedItemSet->SetDisplay(route);
    _notSelectedItemSet->SetDisplay(RedoRouteItem::Other(route));
}

} // namespace App
