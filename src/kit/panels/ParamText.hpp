#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/common_names.hpp"
#include "records/master/spirit_names.hpp"
#include "records/user/gear_names.hpp"

namespace App
{

// A kind of status and a value, which may stand there in one of several looks.
class ParamText : public QelComponent
{
public:
    enum class Type
    {
        Normal,
        Up,
        Down,
        Max
    };

    void SetEmpty();

protected:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_titleText, _value));
        fields.BindOptional(NAMED(_nullRoot, _percent));
    }
    void SetTitle(MstCharaStatusTypeEnum statusType);
    void Show(MstCharaStatusTypeEnum statusType, int64_t value, Type type);

private:
    static constexpr size_t Looks = size_t(Type::Max);

    std::array<Handle<SceneObject>, Looks> _nullRoot, _percent;
    Handle<Label> _titleText;
    std::array<Handle<Label>, Looks> _value;
};

// What an accessory adds.
class CharaEditAccessoryParamText final : public ParamText
{
public:
    void Initialize(MstCharaStatusTypeEnum statusType, int64_t value, Type type = Type::Normal);
};

// What a spirit adds at its level.
class CharaEditSpiritInfoParamText final : public ParamText
{
public:
    void Initialize(
        const Ref<const MstSpiritStatusUpRecord>& statusUp, const Ref<SpiritData>& spirit, Type type = Type::Normal);
    void SetValue(const SpiritData* spirit, Type type); // the same for the spirit as it would be

private:
    Ref<const MstSpiritStatusUpRecord> _spiritStatusUp;
};

// One row for each; those that are left over are hidden.
void ShowStatusUps(const std::vector<Handle<CharaEditSpiritInfoParamText>>& rows,
    const List<Ref<const MstSpiritStatusUpRecord>>& statusUps, const Ref<SpiritData>& spirit);

} // namespace App
