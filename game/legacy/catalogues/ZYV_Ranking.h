// The leagues and the rank icons of the earlier game, each found by its place in the list.
#pragma once

#include "engine/render/Texture.h"
#include "game/legacy/catalogues/Catalogue.h"

template <class T, class Item> class RankingCatalogue : public SingleCatalogue<T> {
public:
    std::vector<Item> Parameters;

    // As it was at the catalogue's creation. Throws for a place outside of the list.
    const Item& GetRankingItem(int id) const { return RankingItemList.at(static_cast<size_t>(id)); }

protected:
    void OnCreated() override {
        SingleCatalogue<T>::OnCreated();
        RankingItemList = Parameters;
    }

private:
    std::vector<Item> RankingItemList;
};

namespace catalogues {

struct League {
    String Name = "";
    Ref<engine::Texture> Icon;
    int ReputationMin = 0;
};
struct RankingItems {
    Ref<engine::Texture> Icon;
};

} // namespace catalogues

class ZYV_Leagues : public RankingCatalogue<ZYV_Leagues, catalogues::League> {};
class ZYV_Ranking : public RankingCatalogue<ZYV_Ranking, catalogues::RankingItems> {};
