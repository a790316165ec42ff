/*
 * Turns a row of the design data into the text of a post. The constructor copies the row's message
 * and tag templates, Say and the Add methods fill them in, and Build adds the player's friend code
 * and own tags. Whether a message was set decides the result: without one Build drops everything
 * but the kind. GetBody later joins the parts into lines, and SnsNames supplies the names that go
 * into the templates.
 */
#include "sns/SnsContentsBuilder.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/sns/MstSnsRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "net/NetworkManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/player_style.hpp"
#include "records/master/web.hpp"
#include "records/user/profile.hpp"
#include "records/user/user_data.hpp"
#include "storage/GameSetting.hpp"

#include <sstream>

namespace App
{

namespace
{

// The carriage return counts as blank because getline cuts "\r\n" at the newline and leaves it
// behind.
bool IsBlank(const std::string& line) { return line.find_first_not_of(" \t\r") == line.npos; }

} // namespace

std::string SnsContents::Data::GetBody() const
{
    std::string body = Message;
    // The break goes before a line and only if something precedes it, so the body neither starts
    // nor ends with an added one.
    const auto add = [&body](const std::string& line) { body += (body.empty() ? "" : "\n") + line; };
    if (!FriendCode.empty())
        add(App::Message::Get(MstMessageTypeEnum::FriendId) + " " + FriendCode);
    for (const std::string& tag : HashTags)
        if (!tag.empty())
            add("#" + tag);
    return body;
}

SnsContentsBuilder::SnsContentsBuilder(MstSnsMessageEnum kind)
{
    _data.MessageType = kind;
    if (const auto row = GetRecord(Master().Get<MstSnsMessageParamRecord>(), kind))
    {
        _message = row->Message;
        _tags1 = row->HashTag1;
        _tags2 = row->HashTag2;
    }
}

SnsContentsBuilder& SnsContentsBuilder::Say(Arguments arguments)
{
    // A kind without a row, or with an empty message, leaves _isSaid false, so Build gives no
    // text.
    if (_message.empty())
        return *this;
    return SetMessage(arguments.size() ? Format(_message, arguments) : _message);
}

SnsContentsBuilder& SnsContentsBuilder::SetMessage(std::string message)
{
    _isSaid = true;
    _data.Message = std::move(message);
    return *this;
}

SnsContentsBuilder& SnsContentsBuilder::AddTag(std::string tag)
{
    if (!tag.empty())
        _data.HashTags.push_back(std::move(tag));
    return *this;
}

SnsContentsBuilder& SnsContentsBuilder::AddCharas(const List<int64_t>& charaIds)
{
    return AddTag(SnsNames::JoinCharas(charaIds));
}

SnsContentsBuilder& SnsContentsBuilder::AddLines(std::string_view tags, Arguments arguments)
{
    // Arguments go in before the split, so one that holds a line break yields several tags.
    // Without arguments the template is used as it is, braces included.
    std::istringstream lines(arguments.size() ? Format(tags, arguments) : std::string(tags));
    for (std::string line; std::getline(lines, line);)
        if (!IsBlank(line))
            _data.HashTags.push_back(line);
    return *this;
}

SnsContents::Data SnsContentsBuilder::Build()
{
    if (!_isSaid)
        return {.MessageType = _data.MessageType};
    // Read at the time of building, so a change of the option counts for the next post.
    if (GameSetting::IsOn(MstOptionFlags::EnableTweetFriendCode))
        _data.FriendCode = std::to_string(NetworkManager::FriendCode);
    if (const auto* user = QueryContext().User(); user && user->Profile)
        for (const Text& tag : user->Profile->HashTags)
            AddTag(tag);
    // Runs last so that it covers the player's own tags as well as the row's.
    for (std::string& tag : _data.HashTags)
        tag = Replace(Master(), tag);
    // Moves the data out, so a builder can be built only once.
    return std::move(_data);
}

// ---- names

std::string SnsNames::GetUserName() { return App::GetUserName(QueryContext().User()); }

std::string SnsNames::GetLayerName(int64_t worldLayerId)
{
    return FieldOf(Master().Get<MstWorldLayerRecord>().Get(worldLayerId), &MstWorldLayerRecord::LayerName);
}

std::string SnsNames::GetCharaName(int64_t charaId)
{
    const auto chara = Master().Get<MstCharaRecord>().Get(charaId);
    // An id below 1 gives an empty name, and the hero is called by the word for "you" instead of a
    // name.
    return charaId < 1 ? "" : IsHero(chara) ? Message::Get(MstMessageTypeEnum::You) : GetDisplayName(chara);
}

std::string SnsNames::GetStyleName(int64_t styleId)
{
    return GetStyleAndCharaName(Master().Get<MstPlayerStyleRecord>().Get(styleId));
}

std::string SnsNames::JoinCharas(const List<int64_t>& charaIds)
{
    std::vector<std::string> names;
    // Empty places in a party are skipped: {5, 0, 7} gives two names with one separator. If none
    // is left the result is empty, and AddCharas then adds no tag.
    for (const int64_t charaId : charaIds)
        if (charaId > 0)
            names.push_back(GetCharaName(charaId));
    return Join(names);
}

std::string SnsNames::Join(const std::vector<std::string>& names)
{
    std::string joined;
    for (const std::string& name : names)
        joined += (joined.empty() ? "" : "ｘ") + name;
    return joined;
}

} // namespace App
