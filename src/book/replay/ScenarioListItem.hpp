/*
 * Declares a list cell that can stand for a row at any level of the replay list, so one kind of
 * cell serves them all. A cell is used by calling one setter, and again with another whenever the
 * list gives it new content. Every setter takes the callback for a tap and hands it on to the row.
 */
#pragma once
#include "book/replay/ScenarioSceneListItem.hpp"

namespace App
{

// A cell of the replay list: one row of each kind, of which the level's own is seen. book/ScenarioListItem.json
class ScenarioListItem final : public QelComponent
{
public:
    enum class SceneSubType // how many people a story shows
    {
        Normal,
        CharaSingle,
        CharaPair
    };

    void SetScenarioTop(ScenarioTopCategory category, const ScenarioTopCategoryListItem::OnTap& callback);
    void SetScenarioCategory(MstDramaSceneTypeEnum type, int64_t chapterId, int64_t charaId,
        const ScenarioCategoryListItem::OnTap& callback);
    void SetScenarioChapter(
        const Ref<const MstWorldLayerRecord>& worldLayer, const ScenarioChapterListItem::OnTap& callback);
    void SetSideStory(const Ref<const MstDramaChapterRecord>& chapter, const ScenarioSideListItem::OnTap& callback);
    void SetEventCategory(const Ref<const MstDramaChapterRecord>& chapter, MstDramaSceneTypeEnum type,
        const ScenarioExtraCategoryListItem::OnTap& callback);
    void SetScenarioChara(int64_t charaId, const ScenarioCharaListItem::OnTap& callback);
    void SetScenarioStyle(int64_t styleId, const ScenarioStyleListItem::OnTap& callback);
    // styleId is the style the list was opened for, and 0 or less means none. The scene whose Id
    // equals eventLatestUnreadSceneId is the one marked as next to read.
    void SetScenarioScene(const Ref<const MstDramaSceneRecord>& scene, int64_t styleId,
        int64_t eventLatestUnreadSceneId, bool isRecollection, const ScenarioSceneListItem::OnTap& callback);

    // Needs no cell, so the layout of a story can be asked for before there is one.
    static SceneSubType GetSceneSubType(const MstDramaSceneRecord& scene, int64_t styleId);

private:
    void Bind(SceneFields& fields) override;
    template <class Row>
    Row& Show(const Handle<Row>& row);

    Handle<ScenarioTopCategoryListItem> _topListItem;
    Handle<ScenarioCategoryListItem> _categoryListItem;
    Handle<ScenarioChapterListItem> _chapterListItem;
    Handle<ScenarioCharaListItem> _charaListItem;
    Handle<ScenarioStyleListItem> _styleListItem;
    Handle<ScenarioSideListItem> _sideListItem;
    Handle<ScenarioExtraCategoryListItem> _extraCategoryListItem;
    Handle<ScenarioSceneListItem> _sceneListItem;
    Handle<ScenarioSceneListItemSingle> _sceneListItemSingle;
    Handle<ScenarioSceneListItemPair> _sceneListItemPair;
    // The row now seen, held as the base type so that it can be of any kind. It isn't bound from
    // the scene: Show alone sets it.
    Handle<ScenarioRow> _shown;
};

} // namespace App
