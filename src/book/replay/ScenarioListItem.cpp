/*
 * Turns one reusable cell of the list into a row of the wanted kind. Each setter passes its row to
 * Show, which hides the row seen before and returns the new one with its own type, so that its own
 * Initialize fills it. For a story the cell also chooses between three layouts, by the people the
 * story shows. The last row shown is the only state kept between calls.
 */
#include "book/replay/ScenarioListItem.hpp"

#include "data/queries/drama/MstDramaSceneRecordExtensions.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ScenarioListItem)

void ScenarioListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_topListItem, _categoryListItem, _chapterListItem, _charaListItem, _styleListItem, _sideListItem,
        _extraCategoryListItem, _sceneListItem, _sceneListItemSingle, _sceneListItemPair));
}

// Hides only the row that was seen last; the others keep whatever state they have in the scene.
// When the cell is filled again with the same kind, nothing is hidden first. The row must be
// bound, as it is dereferenced at the end.
template <class Row>
Row& ScenarioListItem::Show(const Handle<Row>& row)
{
    if (_shown != row)
        UIUtil::SetDisplay(_shown, false);
    _shown = row;
    UIUtil::SetDisplay(row, true);
    return *row;
}

void ScenarioListItem::SetScenarioTop(ScenarioTopCategory category, const ScenarioTopCategoryListItem::OnTap& callback)
{
    Show(_topListItem).Initialize(category, callback);
}

void ScenarioListItem::SetScenarioCategory(
    MstDramaSceneTypeEnum type, int64_t chapterId, int64_t charaId, const ScenarioCategoryListItem::OnTap& callback)
{
    Show(_categoryListItem).Initialize(type, chapterId, charaId, callback);
}

void ScenarioListItem::SetScenarioChapter(
    const Ref<const MstWorldLayerRecord>& worldLayer, const ScenarioChapterListItem::OnTap& callback)
{
    Show(_chapterListItem).Initialize(worldLayer, callback);
}

void ScenarioListItem::SetSideStory(
    const Ref<const MstDramaChapterRecord>& chapter, const ScenarioSideListItem::OnTap& callback)
{
    Show(_sideListItem).Initialize(chapter, callback);
}

void ScenarioListItem::SetEventCategory(const Ref<const MstDramaChapterRecord>& chapter, MstDramaSceneTypeEnum type,
    const ScenarioExtraCategoryListItem::OnTap& callback)
{
    Show(_extraCategoryListItem).Initialize(chapter, type, callback);
}

void ScenarioListItem::SetScenarioChara(int64_t charaId, const ScenarioCharaListItem::OnTap& callback)
{
    Show(_charaListItem).Initialize(charaId, callback);
}

void ScenarioListItem::SetScenarioStyle(int64_t styleId, const ScenarioStyleListItem::OnTap& callback)
{
    Show(_styleListItem).Initialize(styleId, callback);
}

// A bond character decides first. With bond character 12, a KeyCharaId of 30 gives CharaPair,
// while 0 or 12 gives CharaSingle, so nobody is shown twice. Without one, a KeyChara story with a
// KeyCharaId, or a style given by the caller, gives CharaSingle.
ScenarioListItem::SceneSubType ScenarioListItem::GetSceneSubType(const MstDramaSceneRecord& scene, int64_t styleId)
{
    if (const int64_t bondChara = GetBondCharaId(&scene, Master()); bondChara > 0)
        return scene.KeyCharaId > 0 && scene.KeyCharaId != bondChara ? SceneSubType::CharaPair
                                                                     : SceneSubType::CharaSingle;
    const bool isKeyCharas = scene.SceneType == MstDramaSceneTypeEnum::KeyChara && scene.KeyCharaId > 0;
    return isKeyCharas || styleId > 0 ? SceneSubType::CharaSingle : SceneSubType::Normal;
}

void ScenarioListItem::SetScenarioScene(const Ref<const MstDramaSceneRecord>& scene, int64_t styleId,
    int64_t eventLatestUnreadSceneId, bool isRecollection, const ScenarioSceneListItem::OnTap& callback)
{
    // The row gets all it needs in this one value, and its tap handler keeps a copy of it.
    const ScenarioSceneListItem::Setting setting{.DramaSceneRecord = scene,
        .Callback = callback,
        .ParentStyleId = styleId,
        .IsForceOpen = IsForceReplay(scene, Master()),
        .IsUnreadEventStory = scene->Id == eventLatestUnreadSceneId,
        .IsRecollection = isRecollection};
    switch (GetSceneSubType(*scene, styleId))
    {
    case SceneSubType::Normal: return Show(_sceneListItem).Initialize(setting);
    case SceneSubType::CharaSingle: return Show(_sceneListItemSingle).Initialize(setting);
    case SceneSubType::CharaPair: return Show(_sceneListItemPair).Initialize(setting);
    }
}

} // namespace App
