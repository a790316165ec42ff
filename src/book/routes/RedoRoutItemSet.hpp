#pragma once
#include "book/routes/RedoRouteItem.hpp"

namespace App
{

// Both answers in one place, of which one is seen at a time.
class RedoRoutItemSet final : public QelComponent
{
public:
    struct Setting
    {
        Ref<const MstWorldLayerRecord> WorldLayer;
        MstDestinyRouteTypeFlags RouteType = MstDestinyRouteTypeFlags::A;
        bool IsActive = false, IsButtonEnabled = false;
    };
    // A tap tells the answer that is seen.
    void Initialize(const Setting& setting, const Callback<void(MstDestinyRouteTypeFlags)>& callback);
    void SetDisplay(MstDestinyRouteTypeFlags route); // `Invalid` shows none
    MstDestinyRouteTypeFlags CurrentRouteType() const { return _currentType; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_redoRouteItem)); }

    std::vector<Handle<RedoRouteItem>> _redoRouteItem; // A, B
    MstDestinyRouteTypeFlags _currentType = MstDestinyRouteTypeFlags::A;
};

} // namespace App
