/*
 * Fills a category row with its texts, picture and lock state. The tap listener is added once and
 * reads the members, so it reports what the last Initialize stored.
 */
#include "book/words/KeywordTopCategoryListItem.hpp"

#include "core/Message.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

#include <array>

namespace App
{

HOVRA_COMPONENT(KeywordTopCategoryListItem)

namespace
{

struct CategoryText
{
    MstMessageTypeEnum Title, Info;
};
// Indexed by the value of TopCategory, so the order must follow that enum, and a further category
// needs its own entry here.
constexpr std::array<CategoryText, 3> Texts{{{MstMessageTypeEnum::MainStory, MstMessageTypeEnum::MainStoryInfo},
    {MstMessageTypeEnum::WorldQuest, MstMessageTypeEnum::WorldStoryInfo},
    {MstMessageTypeEnum::Event, MstMessageTypeEnum::ExtraStoryInfo}}};

} // namespace

void KeywordTopCategoryListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleText, _infoText, _baseImage, _lockIcon, _lockBase, _button, _baseSprite));
}

void KeywordTopCategoryListItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { _callback(_category, _isLock); }});
}

void KeywordTopCategoryListItem::Initialize(KeywordCategory::TopCategory category, bool isLock, OnTap callback)
{
    _category = category;
    _callback = std::move(callback);
    SetLock(isLock);
    const auto& text = Texts[size_t(category)];
    UIUtil::SetText(_titleText, Text(Message::Get(text.Title)));
    UIUtil::SetText(_infoText, Text(Message::Get(text.Info)));
    // The sprites come from the scene, and there may be fewer of them than categories; the picture
    // then stays as it is.
    if (_baseImage && size_t(category) < _baseSprite.size())
        _baseImage->Picture = _baseSprite[size_t(category)];
}

// The lock changes the icons and the tap sound but leaves the button usable, since a tap on a
// locked row is reported too.
void KeywordTopCategoryListItem::SetLock(bool isLock)
{
    _isLock = isLock;
    UIUtil::SetDisplay(_lockIcon, isLock);
    UIUtil::SetDisplay(_lockBase, isLock);
    UIUtil::SetButtonSeType(_button, isLock ? SeMap::SystemType::Lock : SeMap::SystemType::Tap);
}

} // namespace App
