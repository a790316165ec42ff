/*
 * Shows one album picture, covered and unnamed while the player lacks it. Initialize looks up the
 * record, requests the image and sets frame, cover and name; a tap then either reports the
 * picture's id or opens a dialog with the way to get it.
 */
#include "kit/cells/StillThumbnail.hpp"

#include "core/Message.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StillThumbnail)

void StillThumbnail::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_image, _button, _cover, _selectedFrame));
    fields.BindOptional(NAMED(_name));
}

void StillThumbnail::Initialize(int64_t stillId, bool isHaving, AlbumMode mode)
{
    // Set before Request, because Load reads it to decide whether a picture is fetched.
    _isHaving = isHaving;
    _stillRecord = Master().Get<MstStillRecord>().Get(stillId);
    if (!_stillRecord)
        return;
    Request(stillId);
    const UserData* user = QueryContext().User();
    const int64_t photo = user ? FieldOf(user->Profile, &ProfileData::PrivatePhoto) : 0;
    // The frame needs Select mode as well as a matching id, so IsChosen, which reads the frame, is
    // false in Browse mode even for the profile's picture.
    UIUtil::SetDisplay(_selectedFrame, mode == AlbumMode::Select && photo == stillId);
    UIUtil::SetDisplay(_cover, !isHaving);
    UIUtil::SetText(_name, Text(isHaving ? _stillRecord->DisplayName : ""));
    UIUtil::AddListener(_button, {this, &StillThumbnail::OnTap});
    _isInit = true;
}

void StillThumbnail::Load(int64_t stillId)
{
    // A load begun for an earlier id is cancelled first, so that it can't put its picture into a
    // reused cell.
    _loadInfo.Cancel();
    UIUtil::SetDisplay(_image, false);
    if (_isHaving)
        SpriteManager::SetStillThumbnail(_image, stillId, _loadInfo);
}

void StillThumbnail::OnTap()
{
    if (_isHaving)
        return OnTapIcon(_stillRecord->Id);
    std::string howToGet;
    if (_stillRecord->StillType == MstStillTypeEnum::MainStory)
        howToGet = Message::Get(MstMessageTypeEnum::StillMainStoryCondition);
    else if (_stillRecord->StillType == MstStillTypeEnum::Style)
    {
        // For a picture of type Style, StillTypeValue holds the id of the style whose name goes
        // into the message.
        const auto style = Master().Get<MstPlayerStyleRecord>().Get(_stillRecord->StillTypeValue);
        howToGet = Message::Get(MstMessageTypeEnum::StillStyleCondition, {GetStyleAndCharaName(style)});
    }
    SimpleInformation::Tell(howToGet);
}

} // namespace App
