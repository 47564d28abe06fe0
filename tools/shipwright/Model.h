#pragma once

#include "../art/Recipe.h"
#include "Mesh.h"

#include <filesystem>
#include <string>
#include <vector>

// Builds a model from its recipe. The same recipe gives every level of detail: fewer sides and rings for lower
// ones, and parts too small to matter are left out. The steps a recipe may use:
//
//     levels 1800 700 200                most triangles of LOD0, LOD1, …
//     colour NAME #hex [paint] [glow=1]  names a colour; `paint` lets the player's paint cover it
//     use FILE name=value …              takes in another recipe, placed and with the given names
//     point NAME at=                     an empty node; Turret, Fire_main, Fire_aux and Light are numbered
//     hull COLOUR                        rows: place along z, half width, half height, centre height;
//                                        round ends; square=2 is an ellipse, less a diamond, more a box;
//                                        `straight` joins the rows by cones (`smooth` without edges between them)
//     tower COLOUR                       rows: height, half length, half width, shift along z; streamlined
//     fin COLOUR root= tip= span= sweep= thick=
//     box COLOUR size= top=              top: how much of width and length is left at the top
//     rod COLOUR from= to= radius= end=  a pipe, a mast, a cone
//     rock COLOUR size= rough= seed=     a lump, faceted or `smooth`; grain= is how many bumps go across it, and
//                                        flat=-10 cuts it off that far below its centre
//     leaf COLOUR                        rows: x, y, z, half width; thin, seen from both sides
//     screw COLOUR radius= blades=       goes into a node of its own below "Propeller", so that it can turn
//
// Every shape takes at=, turn= (degrees), scale=, `mirror` (once more on the other side), each= with step= (a row of
// them) and ring= (around the z axis). `fine` keeps a shape to LOD0. hull and tower also take bands of colour between
// two heights, 0 the middle, 1 the top: below=COLOUR,-0.2 above=COLOUR,0.8 stripe=COLOUR,0.1,0.2.
namespace shipwright {

struct Point {
    std::string name;
    Vec3 at;
};

struct Part {
    std::vector<Face> faces;
    double size = 0; // diagonal
};

struct Draft {
    std::vector<Part> parts;
    std::vector<Part> screws; // relative to their point
    std::vector<Point> points;
    std::vector<int> levels{600, 250, 80};
    double size = 0;

    // All faces of the parts that are at least this share of the whole in size.
    std::vector<Face> Faces(double smallest = 0) const;
};

// detail 1 is the usual number of sides; more is finer.
Draft Build(const std::filesystem::path& recipe, double detail);

// The finest faces that keep within the limit of triangles for a level.
std::vector<Face> FitLevel(const std::filesystem::path& recipe, int level, int limit);

} // namespace shipwright
