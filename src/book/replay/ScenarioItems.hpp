// What the stories to be read again are, level by level, from the four kinds down to single ones.
#pragma once
#include "core/App.hpp"
#include "records/master/chara.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"

namespace App
{

enum class ScenarioItemType // a level of the list
{
    ScenarioTop,
    ChapterSelect,
    MainStoryCategory,
    WorldCategory,
    BondStory,
    SideStory,
    EventCategory,
    Scene,
    Chara,
    Style
};

enum class ScenarioTopCategory
{
    Main,
    World,
    Bond,
    Event
};

enum class ScenarioNameFilter // people by the first letter of their names
{
    All,
    A_SA,
    TA_HA,
    MA_WA
};

// Where the reader is, and what was chosen on the way there.
struct ScenarioPlace
{
    ScenarioItemType Type = ScenarioItemType::ScenarioTop;
    MstDramaSceneTypeEnum SceneType = MstDramaSceneTypeEnum::MainStory;
    Ref<const MstWorldLayerRecord> WorldLayer; // of the main story alone
    int64_t CharaId = 0, StyleId = 0, ChapterId = 0;
    ScenarioNameFilter NameFilter = ScenarioNameFilter::All;
    bool IsRecollection = false; // after the service's end
};

// One entry. Each level fills in its own kind, and styles also have two kinds of stories before them.
struct ScenarioItemData
{
    ScenarioTopCategory ScenarioTop{};
    MstDramaSceneTypeEnum DramaCategory = MstDramaSceneTypeEnum::MainStory;
    Ref<const MstWorldLayerRecord> WorldLayer;
    Ref<const MstDramaChapterRecord> Chapter;
    Ref<const MstDramaSceneRecord> DramaScene;
    Ref<const MstCharaRecord> Chara;
    Ref<const MstPlayerStyleRecord> Style;
};

List<ScenarioItemData> GetScenarioItems(const ScenarioPlace& place);

// After an event its stories can still be read, one after another: the next one of the chapter, 0 when there is none.
int64_t GetEventUnreadSceneId(const ScenarioPlace& place);

} // namespace App
