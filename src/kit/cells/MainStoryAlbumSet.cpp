/*
 * Builds the album section of one world layer: title, thumbnails, a count such as 3/8, and a
 * height that fits them. Initialize does it all in one pass and only ever adds thumbnails, so call
 * it once per object. Set OnTapIcon before that, as each thumbnail receives it on creation.
 */
#include "kit/cells/MainStoryAlbumSet.hpp"

#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/map/StoryMaps.hpp"
#include "records/master/drama.hpp"
#include "records/master/item.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(MainStoryAlbumSet)

void MainStoryAlbumSet::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleText, _havingNumText, _numBadge, _stillList, _stillThumbnailTemplate));
    fields.BindOptional(NAMED(_columnNum, _spacing));
}

bool MainStoryAlbumSet::Initialize(int64_t layerId, AlbumMode mode)
{
    const MasterdataAccessor& master = Master();
    const auto layer = master.Get<MstWorldLayerRecord>().Get(layerId);
    if (!layer)
        return false;
    const bool isAchieved = Hub<StoryMaps>()->IsAchievedWorldLayer(layerId);
    // Select offers only owned pictures that aren't movies. Otherwise, missing ones are listed
    // too, once the layer is achieved and their DisplayFlag is set.
    const auto isShown = [&](const MstStillRecord& still, bool isHaving)
    {
        if (mode == AlbumMode::Select)
            return isHaving && still.StillMediaType != MstStillMediaTypeEnum::Movie;
        return isHaving || (isAchieved && still.DisplayFlag != 0); // what else is there to be found
    };

    int count = 0, having = 0;
    float height = 0;
    for (const auto& still : GetMainStoryStillRecords(master.Get<MstStillRecord>(), layerId))
    {
        const bool isHaving = GetStillData(QueryContext().User(), still->Id) != nullptr;
        if (still->Id < 1 || !isShown(*still, isHaving))
            continue;
        const auto thumbnail = Instantiate<StillThumbnail>(_stillThumbnailTemplate, _stillList);
        thumbnail->OnTapIcon = OnTapIcon;
        thumbnail->Initialize(still->Id, isHaving, mode);
        // The last thumbnail's height stands for every row.
        height = thumbnail->GetRect()->Size.Y;
        ++count;
        having += isHaving;
    }

    UIUtil::SetDisplay(_numBadge, mode == AlbumMode::Browse && isAchieved);
    UIUtil::SetText(_titleText, GetLayerPlaceName(layer));
    UIUtil::SetText(_havingNumText, Format("{0}/{1}", {having, count}));
    // An achieved layer without pictures stays visible and reads 0/0.
    if (!isAchieved && count == 0)
    {
        GetSceneObject()->SetActive(false);
        return false;
    }
    // Rounds up: with 5 columns, 5 pictures take 4 / 5 + 1 = 1 row and 11 take 10 / 5 + 1 = 3.
    // _columnNum must not be 0.
    const int rows = (count - 1) / _columnNum + 1;
    GetRect()->Size.Y = _titleText->GetRect()->Size.Y + (height + float(_spacing)) * float(rows);
    return true;
}

} // namespace App
