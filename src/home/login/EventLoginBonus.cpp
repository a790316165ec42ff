/*
 * Lays out a login sheet as a loaded picture with rows of day cells below it.
 * LoginBonusSheet::Play drives it: MakeCell places the days, SetUp writes the period and waits for
 * the picture, and Speak plays a voice without any text. The loaded picture is held in _loader
 * until the sheet is destroyed.
 */
#include "assets/AssetManager.hpp"
#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "home/login/LoginBonusSheet.hpp"
#include "records/master/audio.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// A sheet of its own for something special: a picture, and below it the days in rows.
class EventLoginBonus final : public LoginBonusSheet
{
    void Bind(SceneFields& fields) override
    {
        LoginBonusSheet::Bind(fields);
        fields.Bind(NAMED(_nullBackGround, _itemLayout, _bonusItemTemplate, _periodText));
        // Optional, so a scene that doesn't name it keeps the default of 5.
        fields.BindOptional(NAMED(_maxHorizonNum));
    }

    void WhenDestroyed() override
    {
        // Empty when the sheet ended before SetUp, as it does when no cell is due today.
        if (_loader)
            _loader->Unload();
        LoginBonusSheet::WhenDestroyed();
    }

    BonusItem* MakeCell(int32_t day) override
    {
        // Days count from 1. With 5 a row, day 5 gives 4 / 5 = row 0 and day 6 gives 5 / 5 = row
        // 1. A day past the last row gets no cell.
        const size_t row = size_t((day - 1) / _maxHorizonNum);
        if (row >= _itemLayout.size())
            return nullptr;
        // A row is shown once a day falls into it.
        UIUtil::SetDisplay(_itemLayout[row], true);
        return Instantiate<BonusItem>(_bonusItemTemplate, _itemLayout[row]);
    }

    Routine SetUp(Ref<const MstLoginBonusRecord> bonus) override
    {
        UIUtil::SetDisplay(_periodText, bonus->DisplayPeriodFlag == 1);
        _periodText->Text = Message::Get(MstMessageTypeEnum::Period) + AppTimeUtil::GetMdString(bonus->StartTime) + "～"
            + AppTimeUtil::GetMdString(bonus->EndTime);
        _loader = AssetManager::Instance()->Load<Template>("2D/Banner/LoginBonus/Prefab/" + bonus->BannerPath);
        co_yield _loader;
        // A failed load still ends SetUp, and the sheet goes on without its picture.
        if (!_loader->IsError())
            Instantiate(_loader->Result(), _nullBackGround);
    }

    void Speak(const MstLoginBonusMessageRecord* message) override
    {
        if (message)
            AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, message->VoiceId);
    }

    Handle<SceneObject> _nullBackGround;
    std::vector<Handle<SceneObject>> _itemLayout; // the rows
    Ref<const Template> _bonusItemTemplate;
    Handle<Label> _periodText;
    int32_t _maxHorizonNum = 5; // days a row
    Ref<LoadState<Template>> _loader;
};

HOVRA_COMPONENT(EventLoginBonus)

} // namespace App
