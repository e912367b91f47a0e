"""Leaves out triangles that nobody would miss, with npm's meshoptimizer."""
import os
import subprocess
import numpy as np


class Simplifier:
    def __init__(self, library):
        """library: the folder of the unpacked npm package meshoptimizer."""
        program = os.path.join(os.path.dirname(os.path.abspath(__file__)), "simplify.mjs")
        self.node = subprocess.Popen(["node", program, os.path.abspath(library)], stdin=subprocess.PIPE, stdout=subprocess.PIPE)

    def simplify(self, places, looks, triangles, error, keeps_border, kept):
        """Fewer triangles of the same vertices. Nowhere does the surface move by more than the error, in metres, nor do
        the looks, a row for each vertex, by as much: they say what else counts, as strongly as they are scaled. kept: whether
        each vertex has to stay."""
        sizes = np.array([len(places), looks.shape[1], triangles.size, keeps_border], np.uint32)
        for part in (sizes, np.float32([error]), places.astype(np.float32), looks.astype(np.float32),
                     triangles.astype(np.uint32), kept.astype(np.uint32)):
            self.node.stdin.write(np.ascontiguousarray(part).tobytes())
        self.node.stdin.flush()
        return self.read(self.read(1)[0]).reshape(-1, 3).astype(np.int64)

    def read(self, count):
        return np.frombuffer(self.node.stdout.read(4 * int(count)), np.uint32)
