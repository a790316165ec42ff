#include "drama/keyword/KeywordInfoWindow.hpp"

#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "records/master/keyword.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeywordInfoWindow)

void KeywordInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleRubyText, _infoText, _closeButton, _speakerStyleTexture, _emblemImage));
}

void KeywordInfoWindow::WhenCreated() { UIUtil::AddListener(_closeButton, {this, &KeywordInfoWindow::OnTapClose}); }

void KeywordInfoWindow::Initialize(const Ref<const KeywordData>& keyword, Callback<void()> onClose)
{
    const auto& master = MasterdataAccessor::Instance();
    const auto element = GetElementRecord(master.Get<MstKeywordRecord>().Get(keyword->KeywordId), keyword->Lv, master);
    _callback = std::move(onClose);
    UIUtil::SetText(_titleRubyText, Text(GetWord(element, true, true, true)));
    UIUtil::SetText(_infoText, Text(FieldOf(element, &MstKeywordElementRecord::Text)));
    ShowSpeaker(element);
}

void KeywordInfoWindow::ShowSpeaker(const MstKeywordElementRecord* element)
{
    const int64_t charaId = FieldOf(element, &MstKeywordElementRecord::SpeakCharaId);
    const int64_t styleId = FieldOf(element, &MstKeywordElementRecord::SpeakStyleId);
    UIUtil::SetDisplay(_speakerStyleTexture, false); // until it is loaded
    UIUtil::SetDisplay(_emblemImage, charaId <= 0 && styleId <= 0);
    if (charaId > 0)
        SpriteManager::SetCharaKneeUp(_speakerStyleTexture, charaId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    else if (styleId > 0)
        SpriteManager::SetStyleKneeUp(_speakerStyleTexture, styleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
}

} // namespace App
