/*
 * Gives its items the answers A and B in turn and shows the one that matches the current answer. A
 * later change only shows and hides items, so Initialize has to run first.
 */
#include "book/routes/RedoRoutItemSet.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RedoRoutItemSet)

using Route = MstDestinyRouteTypeFlags;

void RedoRoutItemSet::Initialize(const Setting& setting, const Callback<void(Route)>& callback)
{
    Route route = Route::A;
    for (const auto& item : _redoRouteItem)
    {
        item->Initialize({.WorldLayer = setting.WorldLayer,
                             .RouteType = route,
                             .IsActive = setting.IsActive,
                             .IsMove = false,
                             .IsButtonEnabled = setting.IsButtonEnabled},
            {this, [this, callback](Route) { callback(_currentType); }});
        route = RedoRouteItem::Other(route);
    }
    SetDisplay(setting.WorldLayer ? setting.RouteType : Route::Invalid);
}

void RedoRoutItemSet::SetDisplay(Route route)
{
    for (const auto& item : _redoRouteItem)
        UIUtil::SetDisplay(item, route != Route::Invalid && item->GetRouteType() == route);
    // `Invalid` hides the items but leaves the last valid answer in place, and CurrentRouteType
    // keeps returning it.
    if (route != Route::Invalid)
        _currentType = route;
}

} // namespace App
