/*
 * Shows a world layer or an event chapter in one row and hands both records back on a tap. The
 * listener is added once, at creation, and reads the members when it is called, so a later
 * Initialize changes what a tap reports without adding a second listener.
 */
#include "book/words/KeywordChapterListItem.hpp"

#include "data/queries/drama/MstDramaChapterRecordExtensions.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeywordChapterListItem)

void KeywordChapterListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _nullWorldLayer, _nullEvent, _worldLayerImage, _arrow, _layerNumText, _layerNameText, _eventNameText, _button));
}

void KeywordChapterListItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _callback(_worldLayerRecord, _dramaChapterRecord); }});
}

void KeywordChapterListItem::Initialize(
    Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter, OnTap callback)
{
    _worldLayerRecord = std::move(worldLayer);
    _dramaChapterRecord = std::move(chapter);
    _callback = std::move(callback);
    UIUtil::SetText(_layerNumText, Text(FieldOf(_worldLayerRecord, &MstWorldLayerRecord::LayerName)));
    UIUtil::SetText(_layerNameText, Text(FieldOf(_worldLayerRecord, &MstWorldLayerRecord::PlaceName)));
    UIUtil::SetText(_eventNameText, Text(FieldOf(_dramaChapterRecord, &MstDramaChapterRecord::DisplayName)));
    UIUtil::SetDisplay(_nullWorldLayer, IsMainStory(_worldLayerRecord));
    UIUtil::SetDisplay(_nullEvent, IsEventStory(_dramaChapterRecord));
    UIUtil::SetDisplay(_arrow, !_worldLayerRecord);

    UIUtil::SetDisplay(_worldLayerImage, false); // until it is loaded
    // A row that is used again may still wait for the banner of its former layer. Without a new
    // layer no other load takes its place, so the old one is cancelled, or its picture could turn
    // up on an event.
    if (_worldLayerRecord)
        SpriteManager::SetScenarioCategoryBannerImage(_worldLayerImage, _worldLayerRecord->Id, _loadInfo);
    else
        _loadInfo.Cancel();
}

} // namespace App
