#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/marks/MissionIconList.hpp"
#include "map/layers/LayerSelectDungeonData.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// One of a town's maps in the list of all towns: templates/map/LayerMap.json
class LayerSelectMapIcon final : public QelComponent
{
public:
    using OnTapMapIcon = Callback<void(Ref<MapData> map, bool isNewBadge)>;
    struct Setting
    {
        Ref<App::MapData> MapData; // none while the player doesn't have that map
        std::vector<LayerSelectDungeonData> MapIconDataList;
        bool IsNewBadge = false, IsLimitedTimeBadge = false, IsLock = false;
    };

    void Initialize(const Setting& setting, const OnTapMapIcon& onTapIcon);

private:
    static constexpr int StarMissionMaxNum = 3;

    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _newBadge, _completeBadge, _comLimitedTimeBadge, _allCompleteBadge;
    Handle<Label> _dungeonNumText;
    Handle<MissionIconList> _missionIconList;
    Handle<AppButton> _iconButton;
    Handle<SceneObject> _lockObj, _unLockObj;
};

} // namespace App
