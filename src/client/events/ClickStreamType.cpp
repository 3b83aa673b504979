#include "client/events/ClickStreamType.h"

#include <cstdlib>
#include <cstring>
#include <vector>

namespace client {

namespace {

constexpr const char* kSteps[] = {
    "Step_1",       "Step_000200",  "Step_000403",  "Step_000600",  "Step_000700",  "Step_100000",  "Step_110000",
    "Step_110001",  "Step_110100",  "Step_110200",  "Step_110300",  "Step_119999",  "Step_120000",  "Step_120001",
    "Step_120100",  "Step_120200",  "Step_120300",  "Step_129999",  "Step_130000",  "Step_130001",  "Step_139999",
    "Step_140000",  "Step_140001",  "Step_149999",  "Step_220000",  "Step_220001",  "Step_220100",  "Step_220200",
    "Step_220300",  "Step_229999",  "Step_150000",  "Step_150001",  "Step_150100",  "Step_150200",  "Step_150300",
    "Step_159999",  "Step_160000",  "Step_160001",  "Step_160100",  "Step_160200",  "Step_160300",  "Step_160400",
    "Step_161500",  "Step_161600",  "Step_160700",  "Step_160800",  "Step_161000",  "Step_161100",  "Step_161200",
    "Step_161300",  "Step_161400",  "Step_161410",  "Step_161420",  "Step_161430",  "Step_162000",  "Step_162100",
    "Step_162200",  "Step_169999",  "Step_170000",  "Step_170001",  "Step_170100",  "Step_170200",  "Step_170300",
    "Step_170400",  "Step_170500",  "Step_179999",  "Step_180000",  "Step_180001",  "Step_189999",  "Step_190000",
    "Step_190001",  "Step_190100",  "Step_190200",  "Step_190300",  "Step_199999",  "Step_200000",  "Step_200001",
    "Step_200100",  "Step_200200",  "Step_209999",  "Step_206001",  "Step_215999",  "Step_210000",  "Step_210001",
    "Step_219999",  "Step_1120000", "Step_1120001", "Step_1129999", "Step_1130000", "Step_1130001", "Step_1139999",
    "Step_1140000", "Step_1140001", "Step_1140100", "Step_1140200", "Step_1140300", "Step_1149999", "Step_1150000",
    "Step_1150001", "Step_1150100", "Step_1150200", "Step_1150999", "Step_1160001", "Step_1160100", "Step_1160200",
    "Step_1169999", "Step_260050",  "Step_260000",  "Step_261000",  "Step_262000",  "Step_263000",  "Step_264000",
    "Step_267000",  "Step_268000",  "Step_269000",  "Step_270000",  "Step_271000",  "Step_272000",  "Step_273000",
    "Step_274000",  "Step_275000",  "Step_276000",  "Step_277000",  "Step_278000"};

/// In the order of their ids in the SDK, from 500001 on.
constexpr int kSdkSteps[] = {
    1,       200,     403,     600,     700,     105001,  110100,  110200,  110001,  119999,  120001,  120100,  120200,
    120300,  129999,  170001,  170200,  170300,  170400,  170500,  179999,  130001,  139999,  140001,  149999,  220001,
    220100,  220200,  220300,  229999,  150001,  150100,  150200,  150300,  159999,  180001,  189999,  160001,  160100,
    160200,  160300,  160400,  161500,  161600,  160700,  160800,  161000,  161100,  161200,  161300,  161400,  161410,
    161420,  161430,  169999,  230001,  239999,  190001,  190100,  190200,  190300,  199999,  200001,  200100,  200200,
    209999,  206001,  215999,  210001,  219999,  1120001, 1129999, 1130001, 1139999, 1140001, 1140100, 1140200, 1140300,
    1149999, 1150001, 1150100, 1150200, 1159999, 1160001, 1160100, 1160200, 1169999, 260000,  260010,  260020,  260100,
    260101,  261001,  261010,  261020,  262000,  263000,  263010,  263020,  263030,  264000,  267000,  267011,  267012,
    267013,  267014,  267015,  267020,  267030,  267100,  267200,  101010,  101020,  101030,  267300,  267400,  101040};

}  // namespace

std::span<const ClickStreamType::Step> ClickStreamType::Steps() {
    static const std::vector<Step> steps = [] {
        std::vector<Step> made;
        for (const char* name : kSteps) {
            const int code = std::atoi(name + std::strlen("Step_"));
            made.push_back({name, code == 1150999 ? 1159999 : code});
        }
        return made;
    }();
    return steps;
}

std::shared_ptr<std::map<int, int>> ClickStreamType::ToSdkId = [] {
    auto ids = std::make_shared<std::map<int, int>>();
    for (int code : kSdkSteps) ids->emplace(code, 500001 + static_cast<int>(ids->size()));
    return ids;
}();

}  // namespace client
