/*
 * Lets the captain speak and waits for a tap. Initialize picks the words from how early a wave
 * ended, InitializeSimple takes them ready-made; both fill in the name and picture and then start
 * Play, so one of them is called once.
 */
#include "wall/show/WallDefenseCutinCharaText.hpp"

#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/wall_defense.hpp"

namespace App
{

HOVRA_COMPONENT(WallDefenseCutinCharaText)

namespace
{

constexpr int64_t CutinCharaId = 11071; // Captain Breck

} // namespace

void WallDefenseCutinCharaText::Bind(SceneFields& fields)
{
    WallDefenseCutin::Bind(fields);
    fields.Bind(NAMED(_nullSpine, _charaNameText, _messageText));
}

void WallDefenseCutinCharaText::Initialize(const MstWdWaveScheduleRecord* lastWaveRecord, Time waveEndTime)
{
    InitializeSimple(lastWaveRecord ? GetMessage(*lastWaveRecord, waveEndTime) : "");
}

void WallDefenseCutinCharaText::InitializeSimple(const std::string& message)
{
    UIUtil::SetText(_messageText, message);
    if (const auto chara = Master().Get<MstCharaRecord>().Get(CutinCharaId))
    {
        UIUtil::SetText(_charaNameText, GetDisplayName(chara) + Message::Get(MstMessageTypeEnum::WdCommanderSubTitle));
        _nullSpine->ShowSpine(chara->DefaultSpineId);
    }
    Start();
}

std::string WallDefenseCutinCharaText::GetMessage(const MstWdWaveScheduleRecord& wave, Time waveEndTime)
{
    const auto& master = Master();
    int64_t last = 0;
    // The wave with the highest SubId under the same Id is the last one, and has its own message
    // however much time was left.
    for (const MstWdWaveScheduleRecord& other : master.Get<MstWdWaveScheduleRecord>().Each(wave.Id))
        last = std::max(last, other.SubId);
    if (wave.SubId == last)
        return Message::Get(MstMessageTypeEnum::WdCommanderMessageLast);

    // Of the rewards whose RemainMinutes still fit into the time left, the largest counts. With
    // rows for 0, 10 and 30 minutes and 20 minutes left, the row for 10 is taken; if none fits,
    // the text is empty.
    const Span left = wave.End - waveEndTime;
    const MstWdWaveRewardRecord* reward = nullptr;
    for (const MstWdWaveRewardRecord& row : master.Get<MstWdWaveRewardRecord>())
        if (row.Id == wave.Id && row.RemainMinutes * TicksPerMinute <= left.Ticks
            && (!reward || row.RemainMinutes > reward->RemainMinutes))
            reward = &row;
    if (!reward)
        return "";
    return FieldOf(FindBy(master.Get<MstWdRemainTimeTypeParamRecord>(), &MstWdRemainTimeTypeParamRecord::RemainTimeType,
                       reward->RemainTimeType),
        &MstWdRemainTimeTypeParamRecord::CommanderMessage);
}

Routine WallDefenseCutinCharaText::Play()
{
    // The clip waits for the picture, or the captain would come in unseen. ComeIn isn't used,
    // since it brings a sound and a second's pause.
    while (_nullSpine->IsLoading())
        co_yield Frame();
    UIUtil::SetDisplay(_simpleAnimation, true);
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "In");
    co_yield WaitForTap();
    co_yield GoOut();
}

} // namespace App
