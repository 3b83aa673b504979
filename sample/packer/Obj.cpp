/*
 * Turns the text of an OBJ file into a mesh. ReadObj feeds a Reader line by line, and puts the
 * line's number, and the file's name, before what goes wrong. Points, normals and places pile up
 * in lists of their own; a face picks from them by number, so they have to stand above it, and
 * each new combination becomes a vertex. Make hands the vertices and triangles over at the end.
 */
#include "packer/Obj.h"

#include <map>
#include <sstream>
#include <string>
#include <vector>

#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"

namespace sample {

using engine::Vector2;
using engine::Vector3;

namespace {

class Reader {
public:
    void ReadLine(const std::string& line) {
        // Reading by words also swallows the "\r" that Windows leaves at the end of a line.
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        if (kind == "v") {
            points_.push_back(ReadVector(words));
        } else if (kind == "vn") {
            normals_.push_back(ReadVector(words));
        } else if (kind == "vt") {
            Vector2 place;
            words >> place.x >> place.y;
            places_.push_back(place);
        } else if (kind == "f") {
            // Returns past the check below: a face is read until its words run out, which leaves
            // the stream failed each time.
            return ReadFace(words);
        } else {
            return;  // names, groups and remarks
        }
        // "v 1 2" ends here, while further numbers, as in "v 1 2 3 1", are ignored.
        if (!words) throw engine::DataError("a number is missing");
    }

    // The mesh that comes back is the caller's to destroy.
    engine::Mesh* Make() const {
        if (triangles_.empty()) throw engine::DataError("there is no face in it");
        auto* mesh = engine::Create<engine::Mesh>();
        mesh->SetVertices(corners_.points);
        mesh->SetUV(0, corners_.places);
        mesh->SetTriangles(triangles_);
        if (normals_.empty())
            mesh->RecalculateNormals();
        else
            mesh->SetNormals(corners_.normals);
        return mesh;
    }

private:
    static Vector3 ReadVector(std::istringstream& words) {
        Vector3 vector;
        words >> vector.x >> vector.y >> vector.z;
        // Turning z round makes the right-handed file left-handed. It mirrors the faces as well,
        // which is why ReadFace swaps two corners of each triangle.
        return {vector.x, vector.y, -vector.z};
    }

    /// Of any number of corners, like "5/2/1 6/3/1 7//1".
    void ReadFace(std::istringstream& words) {
        // Becomes a fan around its first corner: the vertices 0, 1, 2, 3 give the triangles 0, 2,
        // 1 and 0, 3, 2.
        std::vector<int> face;
        for (std::string word; words >> word;) face.push_back(Corner(word));
        if (face.size() < 3) throw engine::DataError("a face has fewer than three corners");
        // Their fronts go round the other way.
        for (std::size_t i = 2; i < face.size(); ++i)
            triangles_.insert(triangles_.end(), {face[0], face[i], face[i - 1]});
    }

    int Corner(const std::string& word) {
        // The size before the pushes below is the number of the new vertex. "5/2/1" in two faces
        // is one vertex, "5/2/1" and "5/3/1" are two.
        auto [corner, isNew] = known_.try_emplace(word, static_cast<int>(corners_.points.size()));
        if (!isNew) return corner->second;
        std::istringstream parts(word);
        std::string point, place, normal;
        std::getline(parts, point, '/');
        std::getline(parts, place, '/');
        std::getline(parts, normal);
        corners_.points.push_back(Pick(points_, point));
        // "7//1" has no place and gets a zero one, which keeps this list as long as the points.
        corners_.places.push_back(place.empty() ? Vector2() : Pick(places_, place));
        // Once the file has normals, a corner has to name one: an empty number reads as 0, which
        // Pick refuses.
        if (!normals_.empty()) corners_.normals.push_back(Pick(normals_, normal));
        return corner->second;
    }

    /// They count from 1, or backwards from -1.
    template <class T>
    static T Pick(const std::vector<T>& list, const std::string& number) {
        // In a list of 8, "1" gives place 0 and "-1" place 7. "0" and "-9" fall below 0 and become
        // huge as std::size_t, so the one check below catches them too.
        const long index = std::strtol(number.c_str(), nullptr, 10);
        const std::size_t place =
            static_cast<std::size_t>(index < 0 ? static_cast<long>(list.size()) + index : index - 1);
        if (place >= list.size()) throw engine::DataError("there is no corner " + number);
        return list[place];
    }

    std::vector<Vector3> points_, normals_;
    std::vector<Vector2> places_;
    std::map<std::string, int> known_;
    // Lists side by side, with one entry for each vertex; `triangles_` holds places in them.
    struct {
        std::vector<Vector3> points, normals;
        std::vector<Vector2> places;
    } corners_;
    std::vector<int> triangles_;
};

}  // namespace

engine::Mesh* ReadObj(std::string_view text) {
    Reader reader;
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            reader.ReadLine(line);
        } catch (const engine::DataError& error) {
            throw engine::DataError("line " + std::to_string(number) + ": " + error.what());
        }
    }
    return reader.Make();
}

engine::Mesh* ReadObj(const Sources& sources, const std::string& file) {
    const core::Bytes text = sources.Read(file);  // its remarks may have any letters
    try {
        // Goes to the overload for text, which is done with the view before `text` ends.
        return ReadObj({reinterpret_cast<const char*>(text.data()), text.size()});
    } catch (const engine::DataError& error) {
        throw engine::DataError(file + ": " + error.what());
    }
}

}  // namespace sample
