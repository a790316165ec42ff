/*
 * Gathers the title of a quest and plays it on the loading cover. GetContent turns a quest id into
 * texts and an emblem id; Show opens the cover with the template, whose component is filled by
 * Initialize, and then waits for PlayIn. The animated object is inactive from its creation until
 * PlayIn, so nothing of it is seen before the cover is ready.
 */
#include "kit/coast/WorldMapLoading.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "dialogs/NowLoading.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WorldMapLoading)

namespace
{

int64_t GetEmblemId(const MstWorldMapPlaceRecord* place)
{
    using enum MstWorldMapAreaTypeEnum;
    const auto area = GetArea(place, Master());
    // Other areas give 0, which Initialize takes as no emblem.
    if (area != North && area != East && area != West)
        return 0;
    return Master().Get<MstWorldMapAreaParamRecord>().Get(place->WorldMapAreaParamId)->EmblemId;
}

} // namespace

void WorldMapLoading::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_categoryText, _questNameText, _questNameEffectText, _worldMapPlaceText, _emblemImage,
        _emblemEffectImage, _animation));
}

WorldMapLoading::Content WorldMapLoading::GetContent(int64_t questId)
{
    const auto quest = Master().Get<MstQuestRecord>().Get(questId);
    if (!quest)
        return {};
    Content content{.Category = GetQuestDramaCategoryName(quest), .Title = quest->DisplayName};
    // A place on the map goes before an event place, and only the former can bring an emblem. With
    // neither, Place stays empty.
    if (const auto place = GetWorldMapPlace(quest, Master()))
    {
        content.EmblemId = GetEmblemId(place);
        content.Place = place->DisplayName;
    }
    else if (const auto eventPlace = GetWorldMapEventPlace(quest, Master()))
        content.Place = eventPlace->DisplayName;
    return content;
}

Routine WorldMapLoading::Show(Content content)
{
    // The callback captures this by value and fills it, and it is read again below, so the copies
    // have to share one value.
    const Answer<Handle<WorldMapLoading>> card;
    const auto fill = [card, content](SceneObject* object)
    {
        *card = object->Get<WorldMapLoading>();
        (*card)->Initialize(content);
    };
    co_yield NowLoading::Instance()->ShowAndWaitFinish(
        {.Content = {Template::Find("coast/WorldMapLoading"), {Always, fill}}});
    // Still empty if the callback hasn't run, and then there is nothing to play.
    if (*card)
        co_yield (*card)->PlayIn();
}

void WorldMapLoading::Initialize(const Content& content)
{
    UIUtil::SetText(_categoryText, content.Category);
    UIUtil::SetText(_questNameText, content.Title);
    UIUtil::SetText(_questNameEffectText, content.Title);
    UIUtil::SetText(_worldMapPlaceText, content.Place);
    const auto emblem = content.EmblemId > 0 ? Master().Get<MstPlayerEmblemRecord>().Get(content.EmblemId) : nullptr;
    if (!emblem || emblem->IconName.empty())
        return;
    // The same picture goes into two images, each with its own load info, so that neither load
    // replaces the other's.
    SpriteManager::SetEmblemImage(_emblemImage, emblem->Id, emblem->IconName, _loadInfo);
    SpriteManager::SetEmblemImage(_emblemEffectImage, emblem->Id, emblem->IconName, _effectLoadInfo);
}

Routine WorldMapLoading::PlayIn()
{
    AudioManager::PlaySe(SeMap::BundleCue::Se_ADV_Title);
    UIUtil::SetDisplay(_animation, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    // Not waited for: Show ends here while the loop goes on.
    UIUtil::PlaySafe(_animation, "Loop");
}

} // namespace App
