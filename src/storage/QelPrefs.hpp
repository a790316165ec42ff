#pragma once
#include "core/App.hpp"
#include "records/user/save.hpp"

#include <string>

namespace App
{

// A store of small values in memory, written to its file as a whole when its owner says so and something has changed.
// A file that can't be read counts as empty, but is put aside before it would be written over.
class QelPrefs
{
public:
    using PrefsData = Shared::PrefsData;

    QelPrefs() = default; // without a file
    explicit QelPrefs(const std::string& path) { Reload(path); }

    void Reload(const std::string& path); // without an extension; drops what wasn't saved. An empty path does nothing.
    bool Save(); // false when writing failed: the change then waits for the next time
    void DeleteAll();

    const PrefsData& Data() const { return *_data; }

    bool HasFloatKey(const Text& key) const { return Has(_data->Floats, key); }
    float GetFloat(const Text& key, float otherwise = 0) const { return Get(_data->Floats, key, otherwise); }
    void SetFloat(const Text& key, float value) { Set(_data->Floats, key, value); }
    void DeleteFloatKey(const Text& key) { Delete(_data->Floats, key); }

    bool HasIntKey(const Text& key) const { return Has(_data->Integers, key); }
    int32_t GetInt(const Text& key, int32_t otherwise = 0) const { return Get(_data->Integers, key, otherwise); }
    void SetInt(const Text& key, int32_t value) { Set(_data->Integers, key, value); }
    void DeleteIntKey(const Text& key) { Delete(_data->Integers, key); }

    bool HasStringKey(const Text& key) const { return Has(_data->Strings, key); }
    Text GetString(const Text& key, const Text& otherwise = {}) const;
    void SetString(const Text& key, const Text& value) { Set(_data->Strings, key, value); }
    void DeleteStringKey(const Text& key) { Delete(_data->Strings, key); }

    bool HasBoolKey(const Text& key) const { return Has(_data->Booleans, key); }
    bool GetBool(const Text& key, bool otherwise = false) const { return Get(_data->Booleans, key, otherwise); }
    void SetBool(const Text& key, bool value) { Set(_data->Booleans, key, value); }
    void DeleteBoolKey(const Text& key) { Delete(_data->Booleans, key); }

    bool HasLongKey(const Text& key) const { return Has(_data->Longs, key); }
    int64_t GetLong(const Text& key, int64_t otherwise = 0) const { return Get(_data->Longs, key, otherwise); }
    void SetLong(const Text& key, int64_t value) { Set(_data->Longs, key, value); }
    void DeleteLongKey(const Text& key) { Delete(_data->Longs, key); }

    bool HasLongListKey(const Text& key) const { return Has(_data->LongLists, key); }
    List<int64_t> GetLongList(const Text& key) const { return Get(_data->LongLists, key, List<int64_t>::Empty()); }
    void SetLongList(const Text& key, const List<int64_t>& value);
    void DeleteLongListKey(const Text& key) { Delete(_data->LongLists, key); }

private:
    template <class T>
    static bool Has(const Map<Text, T>& values, const Text& key)
    {
        return values.contains(key);
    }
    template <class T>
    static T Get(const Map<Text, T>& values, const Text& key, const T& otherwise)
    {
        const auto found = values.find(key);
        return found == values.end() ? otherwise : found->second;
    }
    template <class T>
    void Set(Map<Text, T>& values, const Text& key, const T& value)
    {
        const auto [place, isNew] = values.try_emplace(key, value);
        if (!isNew && place->second == value)
            return;
        place->second = value;
        _isDirty = true;
    }
    template <class T>
    void Delete(Map<Text, T>& values, const Text& key)
    {
        values.erase(key);
        _isDirty = true;
    }

    std::string _path; // the file's, whole
    Ref<PrefsData> _data = MakeRef<PrefsData>(); // never none
    bool _isDirty = false, _isDamaged = false;
};

} // namespace App
