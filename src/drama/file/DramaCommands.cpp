#include "drama/file/DramaCommands.hpp"

#include "base/Codec.hpp"
#include "base/Flags.hpp"
#include "drama/file/DramaStringCleaner.hpp"

#include <algorithm>
#include <array>

namespace App
{

namespace
{

constexpr auto KindCount = size_t(DramaCommandType::KeywordRecognition) + 1;

std::array<const FieldInfo*, KindCount> FindPayloadFields()
{
    std::array<const FieldInfo*, KindCount> fields{};
    for (size_t kind = 1; kind < KindCount; ++kind)
        fields[kind] = RecordOf<DramaCommandData>::Info.Find(NameOf(DramaCommandType(kind)));
    return fields;
}

template <class T>
void KeepFirst(List<T>& list, size_t count)
{
    if (list.size() > count)
        list.resize(count);
}

template <class Choices>
auto ItemOf(const Choices* choices, DramaCommandChoices::ItemType item) -> std::decay_t<decltype(choices->Items[0])>
{
    const auto index = size_t(item) - 1; // none is beyond every end
    return choices && index < choices->Items.size() ? choices->Items[index] : nullptr;
}

void CleanText(Text& text) { text = Text(DramaStringCleaner::CleanMessage(text)); }

// ---- one for each payload whose settings leave fields unused

void CleanPayload(DramaCommandTalk& talk)
{
    CleanText(talk.Message);
    if (!talk.HideWindow)
    {
        talk.UseFadeOut = false;
        talk.HideDelayTime = 0;
    }
    if (!talk.UseOverwriteName)
        talk.OverwriteName = {};
    if (!IsSide(talk.WindowLayout))
        talk.InAnimDuration = 0;
}

void CleanPayload(DramaCommandBackground& background)
{
    if (background.RoomControl != DramaCommandBackground::RoomControlType::In)
        background.RoomId = 0;
}

void CleanPayload(DramaCommandEffect& effect)
{
    using Function = DramaCommandEffect::FunctionFlag;
    effect.Func = Function(int32_t(effect.Func) & 63);
    const bool hasIds = effect.Control != DramaCommandEffect::ControlType::None
        && effect.Control != DramaCommandEffect::ControlType::Stop;
    const auto keep = [&](int64_t& id, Function function)
    {
        if (!hasIds || !HasFlag(effect.Func, function))
            id = 0;
    };
    keep(effect.BgmId, Function::Bgm);
    keep(effect.SeId, Function::Se);
    keep(effect.EffectId, Function::Effect);
    keep(effect.PostId, Function::Post);
    keep(effect.AmbientId, Function::Ambient);
}

void CleanPayload(DramaCommandCamera& camera)
{
    if (camera.Type == DramaCommandCamera::CameraType::CharacterCamera)
        camera.CameraId = 0;
    else
    {
        camera.Position = {};
        camera.Layer = {};
    }
    if (camera.DoF == DramaDepthOfField::DoFType::Off)
        camera.Focus = {};
    if (camera.Focus == DramaDepthOfField::FocusType::None)
    {
        camera.FocusPosition = {};
        camera.FocusLayer = {};
    }
}

void CleanPayload(DramaCommandChoices& choices)
{
    KeepFirst(choices.Items, MaxChoiceNum);
    for (const auto& item : choices.Items)
        CleanText(item->Message);
}

void CleanPayload(DramaCommandKeywordChoice& choices)
{
    KeepFirst(choices.Items, MaxKeywordChoiceNum);
    for (const auto& item : choices.Items)
        CleanText(item->Message);
}

void CleanPayload(DramaCommandDestinyChoice& choices) { KeepFirst(choices.RouteItems, MaxDestinyRouteNum); }

void CleanCondition(DramaBranchConditionData& condition)
{
    using Type = DramaBranchConditionData::ConditionType;
    if (condition.Condition != Type::DramaFlag)
        condition.DramaFlagId = 0;
    if (condition.Condition != Type::PartyChara)
        condition.CharaId = 0;
    if (condition.Condition != Type::DestinyResult)
    {
        condition.DestinyResultId = 0;
        condition.DestinyResultRouteType = {};
    }
    if (condition.Condition != Type::KingSign)
        condition.KingSignStyleId = 0;
    if (condition.Condition != Type::Keyword)
    {
        condition.KeywordId = 0;
        condition.KeywordLv = 0;
    }
}

void CleanPayload(DramaCommandBranch& branch)
{
    KeepFirst(
        branch.Conditions, branch.Control == DramaCommandBranch::ControlType::ConditionJump ? MaxConditionNum : 0);
    for (const auto& condition : branch.Conditions)
        CleanCondition(*condition);
    if (!IsChoiceStart(branch) && !IsChoiceEnd(branch))
        branch.ChoiceItem = {};
}

void CleanPayload(DramaCommandOverlayImage& image)
{
    using Control = DramaCommandOverlayImage::ControlType;
    const bool isZoom = image.Control == Control::Zoom;
    const bool isShake =
        image.Control == Control::ShakeStart || image.Control == Control::ShakeStop || image.Control == Control::Impact;
    if (isShake || isZoom)
        image.PosX = image.PosY = image.Duration = 0;
    if (!isShake)
        image.ShakeDuration = image.StrengthX = image.StrengthY = image.Interval = image.DurationForMaxStrength =
            image.ShakeRandomness = 0;
    if (!isZoom)
        image.ZoomDuration = image.Scale = image.ZoomPosX = image.ZoomPosY = 0;
}

void CleanPayload(DramaCommandCutIn& cutIn)
{
    using Replace = DramaCommandCutIn::ReplaceType;
    if (cutIn.Replace != Replace::Chara)
        cutIn.CharaId = cutIn.BodyId = cutIn.FaceId = 0;
    if (cutIn.Replace != Replace::Text)
        cutIn.ReplaceTextA = cutIn.ReplaceTextB = Text::Empty();
    if (cutIn.Replace != Replace::Talk)
    {
        cutIn.TalkMessage = cutIn.VoiceCueName = Text::Empty();
        cutIn.FadeDuration = cutIn.LineInterval = 0;
    }
    if (cutIn.Control == DramaCommandCutIn::ControlType::Out)
        cutIn.CutInId = 0;
}

void CleanPayload(DramaCommandOverlayEffect& effect)
{
    if (effect.Control == DramaCommandOverlayEffect::ControlType::None)
        effect = {};
}

template <class... T>
void CleanEach(DramaCommandData& command)
{
    const auto clean = [](const auto& payload)
    {
        if (payload)
            CleanPayload(*payload);
    };
    (clean(GetTarget<T>(&command)), ...);
}

} // namespace

const FieldInfo* GetPayloadField(DramaCommandType kind)
{
    static const auto fields = FindPayloadFields();
    return size_t(kind) < fields.size() ? fields[size_t(kind)] : nullptr;
}

bool HasWaitHeader(const DramaCommandData* command)
{
    return command && command->Header
        && (command->Header->DelayTime > 0 || command->Header->WaitCommands != WaitFlagNone);
}

bool IsAsync(const DramaCommandData* command)
{
    const auto isAsync = [](const auto& payload) { return payload && payload->IsAsync; };
    return isAsync(GetTarget<DramaCommandChara>(command)) || isAsync(GetTarget<DramaCommandCamera>(command))
        || isAsync(GetTarget<DramaCommandEffect>(command)) || isAsync(GetTarget<DramaCommandOverlayImage>(command))
        || isAsync(GetTarget<DramaCommandBondPoint>(command));
}

Ref<DramaCommandData> Clone(const DramaCommandData* command)
{
    const auto copy = MakeRef<DramaCommandData>();
    copy->Command = command->Command;
    FromJson(ToJson(command->Header), copy->Header);
    if (const FieldInfo* field = GetPayloadField(command->Command))
        ValueFromJson(*field->Type, field->In(copy.get()), ValueToJson(*field->Type, field->In(command)));
    return copy;
}

void Clean(DramaCommandData& command)
{
    for (size_t kind = 1; kind < KindCount; ++kind)
        if (DramaCommandType(kind) != command.Command)
            if (const FieldInfo* field = GetPayloadField(DramaCommandType(kind)))
                field->Type->Reset(field->In(&command));
    CleanEach<DramaCommandTalk, DramaCommandBackground, DramaCommandEffect, DramaCommandCamera, DramaCommandChoices,
        DramaCommandKeywordChoice, DramaCommandDestinyChoice, DramaCommandBranch, DramaCommandOverlayImage,
        DramaCommandCutIn, DramaCommandOverlayEffect>(command);
    if (command.Command == DramaCommandType::DestinyChoice || command.Command == DramaCommandType::Branch)
        command.Header = MakeRef<DramaCommandHeader>(DramaCommandHeader{.WaitCommands = WaitFlagAll});
}

Ref<DramaChoiceData> GetChoice(const DramaCommandChoices* choices, DramaCommandChoices::ItemType item)
{
    return ItemOf(choices, item);
}

Ref<DramaCommandKeywordChoice::ChoiceData> GetChoice(
    const DramaCommandKeywordChoice* choices, DramaCommandChoices::ItemType item)
{
    return ItemOf(choices, item);
}

Ref<DramaCommandDestinyChoice::RouteData> GetChoice(
    const DramaCommandDestinyChoice* choices, DramaCommandDestinyChoice::RouteType route)
{
    if (choices)
        for (const auto& item : choices->RouteItems)
            if (item->Route == route)
                return item;
    return nullptr;
}

MstDestinyRouteTypeFlags ToMstDestinyRouteType(DramaCommandDestinyChoice::RouteType route)
{
    return route == DramaCommandDestinyChoice::RouteType::A ? MstDestinyRouteTypeFlags::A
        : route == DramaCommandDestinyChoice::RouteType::B  ? MstDestinyRouteTypeFlags::B
                                                            : MstDestinyRouteTypeFlags::Invalid;
}

MstDestinyRouteTypeFlags ToMstDestinyRouteType(DramaBranchConditionData::DestinyRouteType route)
{
    return route == DramaBranchConditionData::DestinyRouteType::A ? MstDestinyRouteTypeFlags::A
        : route == DramaBranchConditionData::DestinyRouteType::B  ? MstDestinyRouteTypeFlags::B
                                                                  : MstDestinyRouteTypeFlags::Invalid;
}

int32_t GetBeforeLevel(MstKeywordTypeEnum keywordType)
{
    const int32_t after = GetAfterLevel(keywordType);
    return after > 0 ? after - 1 : after;
}

int32_t GetAfterLevel(MstKeywordTypeEnum keywordType)
{
    switch (keywordType)
    {
    case MstKeywordTypeEnum::Destiny: return 2;
    case MstKeywordTypeEnum::Bond:
    case MstKeywordTypeEnum::Normal: return 1;
    default: return -1;
    }
}

List<int64_t> GetSettingKeywordIds(const DramaCommandKeywordRecognition& recognition)
{
    auto ids = List<int64_t>::Empty();
    for (const int64_t id : {recognition.KeywordId01, recognition.KeywordId02, recognition.KeywordId03,
             recognition.KeywordId04, recognition.KeywordId05, recognition.KeywordId06})
        if (id)
            ids.push_back(id);
    return ids;
}

int ToX(DramaPosition::LayerPositionType position)
{
    const int slot = int(position);
    if (slot < 1 || slot > 20)
        return 0;
    return slot % 2 ? -(slot + 1) / 2 : slot / 2;
}

int ToY(DramaPosition::LayerType layer) { return int(layer) >= 1 && int(layer) <= 6 ? int(layer) : 0; }

} // namespace App
