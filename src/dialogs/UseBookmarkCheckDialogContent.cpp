#include "dialogs/UseBookmarkCheckDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/rules/map/CalcBookmark.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/user/progress.hpp"
#include "records/user/user_data.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(UseBookmarkCheckDialogContent)

namespace
{

constexpr size_t AnotherIcons = 4; // those before the depths

Ref<CalcBookmark::CalcResult> CheckAgain(const QueryContext& context, int64_t worldLayerId)
{
    const UserData* user = context.User();
    if (!user)
        return nullptr;
    CalcBookmark::Setting setting;
    setting.QuestDatas = user->Quests;
    setting.DestinyDatas = user->Destinys;
    setting.MapData = user->Maps;
    setting.WorldLayerDatas = user->WorldLayers;
    setting.BookmarkDatas = user->Bookmarks;
    setting.Now = context.Now();
    return CalcBookmark::CalcBookmarkCheck(context, worldLayerId, setting);
}

int32_t GetAnotherLevel(const MasterdataAccessor& master, int64_t worldLayerId)
{
    constexpr auto Another = MstQuestDifficultyEnum::Another;
    const int64_t map = GetMapId(master.Get<MstMapRecord>(), worldLayerId, Another);
    const auto places = master.Get<MstMapPlaceRecord>();
    const auto levelAt = [&](const MstMapPlaceRecord* place)
    { return GetRecommendLevel(GetPlaceQuest(place, master, Another), master); };
    int32_t level = levelAt(GetMapStartPlace(places, map));
    if (level == 0) // the way begins with a story: what the first fight behind it asks
        for (const MstMapPlaceRecord& place : places)
            if (const int32_t here = place.MapId == map ? levelAt(&place) : 0; here > 0)
                level = level > 0 ? std::min(level, here) : here;
    return std::max(level, 1);
}

} // namespace

void UseBookmarkCheckDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _topMessageText, _bookmarkText, _itemNumText, _remainNumText, _recommendLevelText, _bookmarkIcon, _openIcons));
}

void UseBookmarkCheckDialogContent::Initialize(const Setting& setting)
{
    if (!setting.Result)
        return;
    const bool isCleared = setting.Result->Another == CalcBookmark::CalcResult::MapStatusEnum::Clear;
    for (size_t i = 0; i < _openIcons.size(); ++i)
        UIUtil::SetDisplay(_openIcons[i], (i >= AnotherIcons) == isCleared);

    const QueryContext context;
    const auto result = CheckAgain(context, setting.Result->WorldLayerId);
    const int64_t layer = result ? result->WorldLayerId : setting.Result->WorldLayerId;
    UIUtil::SetText(_topMessageText, Message::Get(MstMessageTypeEnum::QuestionMark));
    UIUtil::SetText(_recommendLevelText,
        isCleared ? Message::Get(MstMessageTypeEnum::AnotherRecommendLevelUnknown)
                  : Message::Get(MstMessageTypeEnum::AnotherRecommendLevel, {GetAnotherLevel(context, layer)}));
    ShowBookmark(result ? result->UsableBookmarkId : 0);
}

void UseBookmarkCheckDialogContent::ShowBookmark(int64_t bookmarkId)
{
    const QueryContext context;
    const auto layer = context.Master.Get<MstWorldLayerRecord>().Get(bookmarkId);
    int64_t count = 0;
    if (const UserData* user = context.User())
        for (const auto& bookmark : user->Bookmarks)
            if (bookmark->WorldLayerId == bookmarkId)
                count = bookmark->CurrentCnt;
    UIUtil::SetDisplay(_bookmarkIcon, layer != nullptr);
    UIUtil::SetText(
        _bookmarkText, layer ? Message::Get(MstMessageTypeEnum::BookmarkName, {std::string(layer->LayerName)}) : "");
    UIUtil::SetText(_itemNumText, layer ? std::to_string(count) : "");
    UIUtil::SetText(_remainNumText, layer ? std::to_string(std::max<int64_t>(count - 1, 0)) : "");
}

} // namespace App
