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

    // Each type has keys of its own: flags, texts, floats, whole numbers of 32 and of 64 bits, lists of the latter.
    template <class T>
    bool Has(const Text& key) const
    {
        return Values<T>(*_data).contains(key);
    }
    template <class T>
    T Get(const Text& key, const T& otherwise = {}) const
    {
        const auto found = Values<T>(*_data).find(key);
        return found == Values<T>(*_data).end() ? otherwise : found->second;
    }
    template <class T>
    void Set(const Text& key, const T& value)
    {
        const auto [place, isNew] = Values<T>(*_data).try_emplace(key, value);
        if (!isNew && place->second == value)
            return;
        place->second = value;
        _isDirty = true;
    }
    template <class T>
    void Delete(const Text& key)
    {
        Values<T>(*_data).erase(key);
        _isDirty = true;
    }

    float GetFloat(const Text& key, float otherwise = 0) const { return Get(key, otherwise); }
    void SetFloat(const Text& key, float value) { Set(key, value); }
    int32_t GetInt(const Text& key, int32_t otherwise = 0) const { return Get(key, otherwise); }
    void SetInt(const Text& key, int32_t value) { Set(key, value); }
    int64_t GetLong(const Text& key, int64_t otherwise = 0) const { return Get(key, otherwise); }
    void SetLong(const Text& key, int64_t value) { Set(key, value); }
    bool GetBool(const Text& key, bool otherwise = false) const { return Get(key, otherwise); }
    void SetBool(const Text& key, bool value) { Set(key, value); }
    Text GetString(const Text& key, const Text& otherwise = {}) const { return Get(key, otherwise); }
    void SetString(const Text& key, const Text& value) { Set(key, value); }
    List<int64_t> GetLongList(const Text& key) const { return Get(key, List<int64_t>::Empty()); }
    void SetLongList(const Text& key, const List<int64_t>& value) { Set(key, value); }

private:
    template <class T>
    static auto& Values(auto& data)
    {
        if constexpr (std::is_same_v<T, float>)
            return data.Floats;
        else if constexpr (std::is_same_v<T, int32_t>)
            return data.Integers;
        else if constexpr (std::is_same_v<T, Text>)
            return data.Strings;
        else if constexpr (std::is_same_v<T, bool>)
            return data.Booleans;
        else if constexpr (std::is_same_v<T, int64_t>)
            return data.Longs;
        else
            return data.LongLists;
    }

    std::string _path; // the file's, whole
    Ref<PrefsData> _data = MakeRef<PrefsData>(); // never none
    bool _isDirty = false, _isDamaged = false;
};

} // namespace App
