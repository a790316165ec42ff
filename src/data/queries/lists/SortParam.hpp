#pragma once
#include "base/Enum.hpp"
#include "base/Ref.hpp"
#include "base/Text.hpp"
#include "core/App.hpp"
#include "data/queries/common/Constants.hpp"

#include <map>
#include <span>

namespace App
{

// What a list of the player's things is sorted by, and which way round.
class SortParam
{
public:
    enum class Type : int32_t
    {
        Lv,
        Hp,
        Index, // when it came
        Rarity,
        Attack,
        Defense,
        LimitBreak,
        AddMaxLv,
        Bond,
        AlphabeticalOrder,
        PanelPoint,
        StarOfFate,
        Attribution,
        WeaponCategory,
        Identifier,
        Agility,
        Might,
        Camp,
        ExchangeNeedNum,
        Strength,
        Vitality,
        Accuracy,
        Evasion,
        Grade,
        UpgradeCount,
        PossessionNum,
        Ascending, // these two name directions
        Descending,
        Max
    };

    SortParam(Type type = Type::Lv, bool ascending = false) : SortType(type), Ascending(ascending) {}

    Type SortType;
    bool Ascending;

    bool IsChange(const SortParam& param) const { return SortType != param.SortType || Ascending != param.Ascending; }
    bool IsCharacterParameter() const; // worked out from everything that somebody has on
    void SetDefault() { *this = {}; }

    std::string GetDispName(Type type) const; // empty for Max
    void SetCustomSortParamName(Type type, std::string name); // also for the copies of this one

    static std::span<const Type> GetSortTypes(SortMode mode); // what a list offers, in this order

    // The player's choice, kept on the device under one of the keys of AppPrefs; `otherwise` while there is none.
    static SortParam Load(const Text& key, const SortParam& otherwise);
    void Save(const Text& key) const;

private:
    Ref<std::map<Type, std::string>> _customNames = MakeRef<std::map<Type, std::string>>();
};

} // namespace App
