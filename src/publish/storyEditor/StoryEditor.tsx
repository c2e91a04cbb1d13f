/*
 * Lets the user put texts, stickers and strokes on a story and turns them into an image on
 * leaving. One list of layers is the source of everything drawn: the tools, the text sheet and the
 * draggables change it, and the export describes it next to the captured file. A photo is captured
 * together with its layers, a video gets the layers alone as an overlay. The chosen tool decides
 * whether touches reach the drawing surface or the movable layers.
 */
import { useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { usePressLock } from '@/core/load/pressLock';
import { VideoPlayer } from '@/media/VideoPlayer';
import { captureView } from '@/platform/media/captureView';
import { Icon } from '@/ui/Icon';
import { SmartImage } from '@/ui/media/SmartImage';
import { showToast } from '@/ui/sheets';

import { DarkWindow } from '../DarkWindow';
import { useWhileShown } from '../useWhileShown';
import { DRAW_BAR_HEIGHT, DrawBar, StickerSheet } from './choosers';
import { Draggable } from './Draggable';
import { DrawingSurface, Strokes } from './Drawing';
import { LayerFace } from './LayerFace';
import {
  canvasOf,
  docOf,
  type EditorLayer,
  isStroke,
  type MovableLayer,
  stickerLayer,
  type StoryEditorResult,
  type StoryTextEntry,
  strokeLayer,
  withChanged,
  withoutLastStroke,
  withText,
} from './layers';
import { TextSheet } from './TextSheet';
import { type Tool, Tools } from './Tools';

type StoryEditorProps = {
  /** The photo, or the video's poster. */
  uri: string;
  isVideo: boolean;
  /**
   * Played in place of the poster. Without it the still picture is shown, while isVideo alone
   * decides what is exported.
   */
  videoUri?: string | null;
  onDone: (result: StoryEditorResult) => void;
  onCancel: () => void;
};

/**
 * Has no id, unlike the entry made from a tapped text, which carries the id of its layer.
 */
const NEW_TEXT: StoryTextEntry = { value: '', color: '#ffffff', style: 'plain' };

/** Words, stickers and drawing over a story. Every opening begins with a clean picture. */
export function StoryEditor({ uri, isVideo, videoUri, onDone, onCancel }: StoryEditorProps) {
  // Worked out once per opening. The places of the layers are relative to this size, so it must
  // not change under them when the window does.
  const [canvas] = useState(() => canvasOf(Dimensions.get('window')));
  const [layers, setLayers] = useState<EditorLayer[]>([]);
  const [tool, setTool] = useState<Tool>(null);
  // Kept here and not in the bar, so that colour and width survive leaving and reopening the
  // drawing tool.
  const [brush, setBrush] = useState({ color: '#EA571C', width: 8 });
  const [entry, setEntry] = useState<StoryTextEntry | null>(null);
  const [isDragged, setDragged] = useState(false);
  const [busy, lock] = usePressLock();
  // Holds the picture and the layers; the view below holds the layers only. Both are kept from
  // being collapsed, since a capture needs a real native view.
  const wholeView = useRef<View>(null);
  const layerView = useRef<View>(null);
  const isShown = useWhileShown();
  const { bottom } = useSafeAreaInsets();
  // Enables undo, and tells the drawing surface that its finished stroke has arrived in the list.
  const strokes = layers.filter(isStroke).length;

  const add = (layer: EditorLayer) => setLayers((now) => [...now, layer]);
  // The tool is put away first, so that no drawing surface or sticker sheet is left open behind
  // the text sheet.
  function write(text: StoryTextEntry) {
    setTool(null);
    setEntry(text);
  }

  async function exportFlat() {
    // With nothing added, the untouched story is kept and no file is made.
    if (layers.length === 0) return onCancel();
    try {
      // One of the two addresses is null, and the receiver tells by it whether to replace the
      // photo or to lay an overlay over the video. The overlay is a PNG because it must stay
      // transparent where nothing is drawn; a JPEG would hide the video.
      const files = isVideo
        ? { uri: null, overlayUri: await captureView(layerView.current!, { format: 'png', quality: 1 }) }
        : { uri: await captureView(wholeView.current!, { format: 'jpg', quality: 0.92 }), overlayUri: null };
      // Capturing takes a while; if the editor is gone by then, the result is dropped. After a
      // failure it stays open with its layers, so Done can be pressed again.
      if (isShown()) onDone({ ...files, layersDoc: docOf(layers, canvas), fx: 'none' });
    } catch {
      showToast({ text: 'Не удалось сохранить оформление', tone: 'danger' });
    }
  }

  // The id as key ties each Draggable, which keeps its own position, to its layer. With an index,
  // deleting one layer would hand its position to the next. A sticker has no onTap, so tapping it
  // changes nothing.
  const movable = (layer: MovableLayer) => (
    <Draggable
      key={layer.id}
      layer={layer}
      onDragState={setDragged}
      onChange={(place) => setLayers((now) => withChanged(now, layer.id, place))}
      onDelete={() => setLayers((now) => now.filter(({ id }) => id !== layer.id))}
      onTap={
        layer.type === 'text'
          ? () => write({ id: layer.id, value: layer.text, color: layer.color, style: layer.style })
          : undefined
      }
    >
      <LayerFace layer={layer} canvasWidth={canvas.w} />
    </Draggable>
  );

  const textSheet = entry && (
    <TextSheet
      initial={entry}
      onSave={(written, img) => {
        setLayers(withText(layers, written, canvas, img));
        setEntry(null);
      }}
    />
  );

  // Strokes lie beneath the texts and stickers, even those drawn later. The drawing surface comes
  // last and so takes the touches while drawing. It stands outside the layer view, which keeps the
  // live stroke out of a video's overlay.
  return (
    <DarkWindow
      title={
        <Tools
          tool={tool}
          onTool={setTool}
          onText={() => write(NEW_TEXT)}
          canUndo={strokes > 0}
          onUndo={() => setLayers(withoutLastStroke)}
        />
      }
      busy={busy}
      onDone={() => void lock(exportFlat)}
      onCancel={onCancel}
      cover={textSheet}
    >
      <View style={styles.stage}>
        <View
          ref={wholeView}
          collapsable={false}
          testID="canvas"
          style={[styles.canvas, { width: canvas.w, height: canvas.h }]}
        >
          {videoUri ? (
            <VideoPlayer uri={videoUri} muted loop clipped fit="cover" style={StyleSheet.absoluteFill} />
          ) : (
            <SmartImage uri={uri} style={StyleSheet.absoluteFill} />
          )}
          <View ref={layerView} collapsable={false} style={styles.layers}>
            <Strokes layers={layers} canvas={canvas} />
            {layers.map((layer) => (layer.type === 'draw' ? null : movable(layer)))}
          </View>
          {tool === 'draw' ? (
            <DrawingSurface
              canvas={canvas}
              brush={brush}
              strokes={strokes}
              onStroke={(points) => add(strokeLayer(brush, points))}
            />
          ) : null}
        </View>
      </View>
      {/* Its room is always kept: the picture must not jump under the finger. */}
      <View style={styles.bar}>{tool === 'draw' ? <DrawBar brush={brush} onChange={setBrush} /> : null}</View>
      {isDragged ? (
        <View style={[styles.trash, { bottom: 44 + bottom }]}>
          <Icon name="trash" size={24} color="#fff" />
        </View>
      ) : null}
      {tool === 'stickers' ? (
        <StickerSheet
          onPick={(char) => {
            // Putting the tool away closes the sheet, so the new sticker can be dragged at once.
            add(stickerLayer(char, canvas));
            setTool(null);
          }}
        />
      ) : null}
    </DarkWindow>
  );
}

/**
 * The layers have no background of their own, which the transparent overlay relies on. The bin
 * ignores touches, as it is only a mark.
 */
const styles = StyleSheet.create({
  stage: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  canvas: { overflow: 'hidden', backgroundColor: '#000' },
  layers: { flex: 1, overflow: 'hidden' },
  bar: { height: DRAW_BAR_HEIGHT },
  trash: {
    position: 'absolute',
    alignSelf: 'center',
    width: 52,
    height: 52,
    borderRadius: 26,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(239,68,68,0.85)',
    pointerEvents: 'none',
  },
});
