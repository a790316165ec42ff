#pragma once
#include "kit/lists/SortFilter.hpp"
#include "records/master/chara_names.hpp"
#include "records/master/shop_names.hpp"

namespace App
{

// What can be traded: an entry for each row of an exchange.
struct ShopSortItem
{
    std::string Name;
    int64_t Id = 0; // of the goods; for stars of fate the style's
    int64_t Index = 0;
    int32_t Priority = 0;
    Ref<const MstShopExchangeItemRecord> ItemRecord;
    bool Exchanged = false; // sold out
    int64_t NeedNum = 0; // the next price
    Ref<const MstCharaRecord> CharaRecord; // whose stars these are
};

// Orders the goods of one exchange. Where stardust is traded, the player's choice is kept, and coats can be left out;
// all others share an order for as long as the screen stands.
class ShopSort final : public SortFilter<ShopSortItem>
{
public:
    using Item = ShopSortItem;

    void SetExchangeRecord(const Ref<const MstShopExchangeRecord>& record);
    bool IsStarDustExchange() const { return _isStarDust; }

    // Whatever is sold out comes last, and so do the nameless among names. An unknown key changes nothing.
    static void SortImpl(const SortParam& sort, bool isStarDust, List<Item>& items);

private:
    void Bind(SceneFields& fields) override;
    void Filter(const FilterParam* filter) override;
    void Sort(const SortParam& sort) override { SortImpl(sort, _isStarDust, _currentList); }
    void Save() override;

    Handle<SceneObject> _filterRoot;
    Ref<SortParam> _sortParam = MakeRef<SortParam>(SortParam::Type::Identifier, false); // of ordinary exchanges
    bool _isStarDust = false;
};

} // namespace App
